import { MessageBus } from '#core/bus/messageBus';
import { globalEvents } from '#core/events/observable';
import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import type { Registration } from '#core/registries/componentMap';
import { VLCR } from '#core/registries/componentRegistry';
import { validateSyncReady } from '#core/startup/ready';
import { id } from '#core/values/ids';
import { metadataCache } from '../cache/metadataCache';
import { deviceStore } from '../store/deviceStore';
import { SyncPass } from './syncPass';
import { type Changes, type Holdings, requestChanges } from './syncRequest';

declare global {
  interface VqComponents {
    syncProgress: Registration<{ COMP_TYPE: 'METADATA_DIALOG' }, undefined, ProgressDisplay>;
  }
}

/** A binding may show this during the first sync. */
interface ProgressDisplay {
  showProgressBar(): void;
  hideProgressBar(): void;
}

/**
 * The network often changes several times in a row, so there are at least this many milliseconds
 * between two syncs.
 */
const pauseAfterSync = 2000;

let syncInProgress = false;
let lastGoodSync = Number.NEGATIVE_INFINITY;
let progress: ProgressDisplay | undefined;
/** The user waits only for the first sync. Later ones run in the background. */
let isFirst = true;

/** Updates the device's metadata from the server. It reports completion in any case. */
export function syncMetadata(): void {
  if (syncInProgress) return;
  const isRecent = performance.now() - lastGoodSync < pauseAfterSync;
  if (isRecent || needs.networkState !== 'ACTIVE') completedMetadataUpdate();
  else {
    syncInProgress = true;
    deviceStore.getSyncTime((synctime) => {
      deviceStore.getSyncList((list) => askServer({ synctime, list }));
    });
  }
}

function askServer(holdings: Holdings): void {
  const Progress = isFirst ? VLCR.findCmp({ COMP_TYPE: 'METADATA_DIALOG' }) : undefined;
  progress = Progress && new Progress(undefined);
  progress?.showProgressBar();
  // The binding's own display replaces the usual mask.
  requestChanges(holdings, isFirst && !progress, (changes) => {
    if (changes) setMetadataCache(changes);
    else completedMetadataUpdate();
  });
}

/** After a failure the time does not change, so the next sync requests the same changes again. */
function setMetadataCache({ METADATA, SYNC_TIME }: Changes): void {
  const counts = METADATA.map((entry) => `${entry?.type} ${entry?.data?.length}`);
  LOGGER.info('Metadata sync:', counts.join(', '));
  const pass = new SyncPass(SYNC_TIME, (isClean) => {
    if (isClean) {
      metadataCache.updateSyncTime(SYNC_TIME);
      lastGoodSync = performance.now();
    }
    completedMetadataUpdate();
  });
  pass.write(METADATA);
}

function completedMetadataUpdate(): void {
  syncInProgress = false;
  isFirst = false;
  progress?.hideProgressBar();
  progress = undefined;
  validateSyncReady();
}

const subscriber = `vq.env.network${id()}`;

globalEvents.registerListener('metadatasync', () => {
  // The bus ignores a repeated subscription.
  MessageBus.subscribe('vq.env.network.stateChanged', subscriber, undefined, syncMetadata);
  syncMetadata();
});
