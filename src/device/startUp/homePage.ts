import { usePlainDialog } from '#core/dialogs/dialog';
import { builtFile } from '#core/startup/builtScripts';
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

/** Each home page calls this when it has loaded, with the name of its binding. */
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

/** The home page's own step once the device is ready. The metadata loader continues from here. */
export function onDeviceReadyApp(): void {
  registerHandlers();
  getPreferences();
  loadMetadata().catch(tellStartFailure);
  // If the preferences are missing, the loader tells the user, and the action is kept for the next
  // start.
  preferencesLoaded().then(performPendingAction, () => {});
}

function importModule(id: string) {
  const address = `${container.pageRoot}fulfilment/module/${id}.js`;
  return withinLoadLimit(import(/* @vite-ignore */ builtFile(address) ?? address));
}

async function loadMetadata(): Promise<void> {
  await importModule('VQ_METADATA_PERSIST');
  const { loading } = await importModule('VQ_METADATA_LOADER');
  if (!loading) throw new Error('The metadata loader is empty.');
  location.setGeoLocationHandler(new DefaultLocationDetector());
  await loading;
}

Object.assign(globalThis, { onDeviceReadyApp });
