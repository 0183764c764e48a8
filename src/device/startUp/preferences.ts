import './loadToken';
import './renewSession';
import { LOGGER } from '#core/log/logger';
import { runSafely } from '#core/log/runSafely';
import { vq } from '#core/root';
import { fetchServerScript } from '../requests/serverScript';
import { readSignOnAnswer } from '../signOn/signOnAnswer';
import { getAppDetails } from './appDetails';
import { evaluateMetadata } from './evaluateMetadata';
import { leaveForPreferredPage } from './homePages';
import { keepPreferences, restorePreferences } from './keptPreferences';
import { metadataLayer } from './metadataLayer';

let loading = Promise.resolve(false);

/** Loads the preferences from the server, or else those of the last successful start. */
export function getPreferences(): void {
  loading = loadPreferences();
}

/**
 * Resolves when `getPreferences` has ended, with true if the preferences are the server's own. Never
 * resolves if another binding's home page opens. Rejects if there is no binding with which to start.
 */
export async function preferencesLoaded(): Promise<boolean> {
  const isFresh = await loading;
  if (!namesFramework()) throw new Error('There are no preferences to start with.');
  return isFresh;
}

const namesFramework = () => Boolean(metadataLayer.systemPreferences.getFramework());

async function loadPreferences(): Promise<boolean> {
  const isFresh = navigator.onLine && (await runServerScript());
  if (isFresh) runSafely(keepPreferences);
  else restorePreferences();
  if (leaveForPreferredPage()) await new Promise(() => {});
  if (isFresh) getAppDetails();
  // Notes whose sign-on this is, since somebody else may sign on before the connection is back.
  else readSignOnAnswer();
  vq.downloadProvider.reInitConstantobj();
  vq.templateManager.reInitIsJsFile();
  return isFresh;
}

/** Returns whether the server's preferences have been set. */
async function runServerScript(): Promise<boolean> {
  try {
    const script = await fetchServerScript('PREFERENCES');
    // The script itself contains the token of the session, so only its length is logged.
    LOGGER.info('PREFERENCES result ', script.length);
    evaluateMetadata(script);
    return namesFramework();
  } catch (error) {
    LOGGER.error('PREFERENCES error', (error as Error).message);
    return false;
  }
}

Object.assign(globalThis, { getPreferences });
