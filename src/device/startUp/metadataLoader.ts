import { MessageBus } from '#core/bus/messageBus';
import { globalEvents } from '#core/events/observable';
import { LOGGER } from '#core/log/logger';
import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { needs } from '#core/needs';
import { attempt } from '#core/server/attempt';
import { setThemeFromLocalStorage } from '../display/theme';
import { local } from '../facades/storage/webStorage';
import { fetchServerScript } from '../requests/serverScript';
import { getDomainUrl } from '../settings/settings';
import { controllerAddress } from './controllerAddress';
import { evaluateMetadata } from './evaluateMetadata';
import { metadataLayer } from './metadataLayer';
import { tellStartFailure } from './startFailure';

/** These are the start-up definitions, and the texts of the screens. */
const modules = ['INIT', 'JSRBL'] as const;
type Module = (typeof modules)[number];

const pauseBeforeSync = 200;

const mask = {};
const startTime = new Date().toLocaleString('en-GB').replace(',', '');
let outstanding = modules.length;

/** Runs the newest script that works: the server's, or the one of an earlier start. */
function load(module: Module, cached: string): void {
  const giveUp = (problem: string) => {
    LOGGER.error(`${module} error ${problem}`);
    VQLOADMASKMANAGER.hideLoadMask(mask);
    tellStartFailure();
  };
  const runCached = () => attempt(() => evaluateMetadata(cached), giveUp, countLoaded);
  if (needs.networkState !== 'ACTIVE') {
    runCached();
    return;
  }
  const fail = (problem: string) => {
    if (!cached) {
      giveUp(problem);
      return;
    }
    LOGGER.error(`${module} error ${problem}`);
    runCached();
  };
  fetchServerScript(module, fail, (script) =>
    attempt(
      () => evaluateMetadata(script),
      fail,
      () => {
        countLoaded();
        keep(module, script);
      },
    ),
  );
  if (module === 'INIT') applyTheme();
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

function countLoaded(): void {
  outstanding -= 1;
  if (outstanding === 0) startSync();
}

/** The framework has its definitions and texts. The metadata sync takes over from here. */
function startSync(): void {
  MessageBus.publish('vq.hybrid.lazyChanges');
  const { workspace } = metadataLayer;
  workspace.setControllerUrl(controllerAddress());
  workspace.setContextRoot(getDomainUrl());
  workspace.setDevice('M');
  WUXDOWNLOADMGR.requestScripts(['VQ_ENCRYPTION'], () => {});
  WUXDOWNLOADMGR.requestScripts(['VQ_METADATA_SYNC'], () => {
    setTimeout(() => {
      VQLOADMASKMANAGER.hideLoadMask(mask);
      globalEvents.raiseEvent('metadatasync');
    }, pauseBeforeSync);
    globalEvents.raiseEvent('beforemetadatasync');
  });
}

VQLOADMASKMANAGER.initiateLoadMask(mask, 'Loading');
// The start-up script's workspaces are filtered by device as they come in.
metadataLayer.workspace.setDevice('M');
for (const module of modules) {
  needs.metadata.getMetaData(module, module, (cached) => load(module, cached));
}
