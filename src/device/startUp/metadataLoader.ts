import { MessageBus } from '#core/bus/messageBus';
import { deviceTime } from '#core/dates/deviceTime';
import { globalEvents } from '#core/events/observable';
import { LOGGER } from '#core/log/logger';
import { runSafely } from '#core/log/runSafely';
import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { needs } from '#core/needs';
import { setThemeFromLocalStorage } from '../display/theme';
import { local } from '../facades/storage/webStorage';
import { fetchServerScript } from '../requests/serverScript';
import { getDomainUrl } from '../settings/settings';
import { controllerAddress } from './controllerAddress';
import { appDetailsLoaded } from './detailsRequest';
import { evaluateMetadata } from './evaluateMetadata';
import { ownHomePage } from './homePages';
import { metadataLayer } from './metadataLayer';
import { claimMetadata, confirmOwner } from './metadataOwner';
import { preferencesLoaded } from './preferences';
import { tellStartFailure } from './startFailure';

/** "INIT" holds the start-up definitions, and "JSRBL" the texts of the screens. */
type Module = 'INIT' | 'JSRBL';

const pauseBeforeSync = 200;

const mask = {};
const startTime = deviceTime();
const isOnline = needs.networkState === 'ACTIVE';

/**
 * The scripts are loaded together with the preferences, but run after them and in their own order.
 */
async function loadScripts(): Promise<void> {
  const [init, texts] = [fetchScript('INIT'), fetchScript('JSRBL')];
  if (await preferencesLoaded()) await claimMetadata();
  // The workspaces of the start-up script are filtered by device when they are set.
  metadataLayer.workspace.setDevice(ownHomePage().device);
  await runNewest('INIT', await init);
  runSafely(isOnline ? applyTheme : setThemeFromLocalStorage);
  await runNewest('JSRBL', await texts);
}

/** Resolves to nothing if the server's script does not come. */
const fetchScript = async (module: Module): Promise<string | undefined> =>
  isOnline ? fetchServerScript(module).catch((error) => logFailure(module, error)) : undefined;

/** Runs the newest script that works: the server's, or else the one from an earlier start. */
async function runNewest(module: Module, fresh?: string): Promise<void> {
  if (fresh && tryScript(module, fresh)) {
    keep(module, fresh);
    return;
  }
  const cached = await new Promise<string>((resolve) =>
    needs.metadata.getMetaData(module, module, resolve),
  );
  if (cached) evaluateMetadata(cached);
  else if (isOnline) throw new Error(`There is no ${module} script to start with.`);
}

/** Returns whether the script has run without an error. */
function tryScript(module: Module, script: string): boolean {
  try {
    evaluateMetadata(script);
    return true;
  } catch (error) {
    logFailure(module, error as Error);
    return false;
  }
}

function logFailure(module: Module, { message }: Error): undefined {
  LOGGER.error(`${module} error ${message}`);
}

function keep(module: Module, script: string): void {
  const record = { id: module, value: script, serverdatetime: startTime };
  needs.metadata.storeMetaData(module, record, () => {}, undefined, 'N');
}

function applyTheme(): void {
  if (!metadataLayer.preferences.getCurrentTheme()) return;
  local.setItem({ key: 'theme', value: 'fulfilment' });
  setThemeFromLocalStorage();
}

/** The framework now has its definitions and texts, so the metadata sync can begin. */
function startSync(): void {
  MessageBus.publish('vq.hybrid.lazyChanges');
  const { workspace } = metadataLayer;
  workspace.setControllerUrl(controllerAddress());
  workspace.setContextRoot(getDomainUrl());
  workspace.setDevice(ownHomePage().device);
  appDetailsLoaded().then(confirmOwner);
  WUXDOWNLOADMGR.requestScripts(['VQ_ENCRYPTION'], () => {});
  WUXDOWNLOADMGR.requestScripts(['VQ_METADATA_SYNC'], () => {
    setTimeout(() => {
      VQLOADMASKMANAGER.hideLoadMask(mask);
      const answers = globalEvents.raiseEvent('metadatasync');
      if (answers.length === 0) tellStartFailure('The metadata sync has not loaded.');
    }, pauseBeforeSync);
    globalEvents.raiseEvent('beforemetadatasync');
  });
}

VQLOADMASKMANAGER.initiateLoadMask(mask, 'Loading');

/** The loader starts on its own. With this promise, the home page learns how it has ended. */
export const loading = loadScripts()
  .then(startSync)
  .catch((error) => {
    VQLOADMASKMANAGER.hideLoadMask(mask);
    throw error;
  });
