import { LOGGER } from '#core/log/logger';
import { container } from '../container/container';
import { location } from '../facades/location/location';
import { DefaultLocationDetector } from '../facades/location/locationDetector';
import { registerHandlers } from '../facades/registerHandlers';
import { performPendingAction } from './pendingPushAction';
import { getPreferences } from './preferences';
import { tellStartFailure } from './startFailure';

/** The home page's own step once the device is ready. The metadata loader goes on from here. */
export function onDeviceReadyApp(): void {
  registerHandlers();
  getPreferences();
  loadMetadataModules();
  performPendingAction();
}

async function loadMetadataModules(): Promise<void> {
  try {
    for (const id of ['VQ_METADATA_PERSIST', 'VQ_METADATA_LOADER']) {
      await import(/* @vite-ignore */ `${container.pageRoot}fulfilment/module/${id}.js`);
    }
    location.setGeoLocationHandler(new DefaultLocationDetector());
  } catch (error) {
    LOGGER.error(error);
    tellStartFailure();
  }
}

Object.assign(globalThis, { onDeviceReadyApp });
