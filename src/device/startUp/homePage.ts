import { usePlainDialog } from '#core/dialogs/dialog';
import { withinLoadLimit } from '#core/startup/loadLimit';
import { container } from '../container/container';
import { location } from '../facades/location/location';
import { DefaultLocationDetector } from '../facades/location/locationDetector';
import { registerHandlers } from '../facades/registerHandlers';
import { registerDeviceEvents } from '../lifeCycle/lifeCycle';
import { fetchSettings } from '../settings/settings';
import { carryFramework, type Framework } from './homePages';
import { performPendingAction } from './pendingPushAction';
import { getPreferences, preferencesLoaded } from './preferences';
import { tellStartFailure } from './startFailure';

/** A home page calls it when it has loaded, with the binding that it carries. */
export async function openHomePage(framework: Framework): Promise<void> {
  carryFramework(framework);
  usePlainDialog(true);
  try {
    await fetchSettings();
    registerDeviceEvents();
    container.on('deviceready', onDeviceReadyApp);
  } catch (error) {
    tellStartFailure(error);
  }
}

/** The home page's own step once the device is ready. The metadata loader goes on from here. */
export function onDeviceReadyApp(): void {
  registerHandlers();
  getPreferences();
  loadMetadata().catch(tellStartFailure);
  // Without preferences the loader tells the user, and the action stays for the next start.
  preferencesLoaded().then(performPendingAction, () => {});
}

const importModule = (id: string) =>
  withinLoadLimit(import(/* @vite-ignore */ `${container.pageRoot}fulfilment/module/${id}.js`));

async function loadMetadata(): Promise<void> {
  await importModule('VQ_METADATA_PERSIST');
  const { loading } = await importModule('VQ_METADATA_LOADER');
  if (!loading) throw new Error('The metadata loader is empty.');
  location.setGeoLocationHandler(new DefaultLocationDetector());
  await loading;
}

Object.assign(globalThis, { onDeviceReadyApp });
