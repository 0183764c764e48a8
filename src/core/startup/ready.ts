import { runSafely } from '../log/runSafely';

type Run = () => void;

const startUps: Run[] = [];
const participants: { isReady: () => boolean; scope: unknown }[] = [];
const syncListeners: Run[] = [];
let pageReady = false;
let opened = false;
let synced = false;

/** The page's content is there. Several page events say so; only the first one counts. */
export function ready(): void {
  pageReady = true;
  moduleReady();
}

/** A participant's state has changed. The gate opens once, when the page and all participants are ready. */
export function moduleReady(): void {
  if (opened || !pageReady) return;
  if (!participants.every(({ isReady, scope }) => isReady.call(scope))) return;
  opened = true;
  for (const run of startUps.splice(0)) runSafely(run);
}

/** Runs the function once, when the gate opens; at once if it is open. */
export function whenReady(run: Run): void {
  if (opened) runSafely(run);
  else startUps.push(run);
}

/** Keeps the gate closed until the predicate is true; its owner reports changes by `moduleReady`. */
export function participateInReady(isReady: () => boolean, scope?: unknown): void {
  participants.push({ isReady, scope });
}

/** Runs the function at the end of every metadata sync, and at once if one has ended already. */
export function metaDataSyncReady(run: Run): void {
  syncListeners.push(run);
  if (synced) runSafely(run);
}

/** A metadata sync has ended. */
export function validateSyncReady(): void {
  synced = true;
  for (const run of [...syncListeners]) runSafely(run);
}

if (typeof document === 'object') {
  document.addEventListener('DOMContentLoaded', ready, { once: true });
  window.addEventListener('load', ready, { once: true });
  if (document.readyState === 'complete') setTimeout(ready, 1);
}
