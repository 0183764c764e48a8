import { runSafely } from '../log/runSafely';

type Run = () => void;

const startUps: Run[] = [];
const participants: { isReady: () => boolean; scope: unknown }[] = [];
const syncListeners: Run[] = [];
let pageReady = false;
let opened = false;
let synced = false;

/**
 * Reports that the page's content is there. Several page events call this, but only the first one
 * counts.
 */
export function ready(): void {
  pageReady = true;
  moduleReady();
}

/**
 * Reports that the state of a participant has changed. The gate opens once the page and all
 * participants are ready.
 */
export function moduleReady(): void {
  if (opened || !pageReady) return;
  if (!participants.every(({ isReady, scope }) => isReady.call(scope))) return;
  opened = true;
  for (const run of startUps.splice(0)) runSafely(run);
}

/** Runs the function when the gate opens, or at once if it is already open. */
export function whenReady(run: Run): void {
  if (opened) runSafely(run);
  else startUps.push(run);
}

/**
 * Keeps the gate closed until the predicate is true. Its owner reports changes with `moduleReady`.
 */
export function participateInReady(isReady: () => boolean, scope?: unknown): void {
  participants.push({ isReady, scope });
}

/** Runs the function after every metadata sync, and also at once if one has already ended. */
export function metaDataSyncReady(run: Run): void {
  syncListeners.push(run);
  if (synced) runSafely(run);
}

/** Reports the end of a metadata sync. */
export function validateSyncReady(): void {
  synced = true;
  for (const run of [...syncListeners]) runSafely(run);
}

if (typeof document === 'object') {
  document.addEventListener('DOMContentLoaded', ready, { once: true });
  window.addEventListener('load', ready, { once: true });
  if (document.readyState === 'complete') setTimeout(ready, 1);
}
