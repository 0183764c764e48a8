import { LOGGER } from '#core/log/logger';
import { runSafely } from '#core/log/runSafely';
import { vq } from '#core/root';
import { attempt } from '#core/server/attempt';
import { fetchServerScript } from '../requests/serverScript';
import { getAppDetails } from './appDetails';
import { evaluateMetadata } from './evaluateMetadata';
import { keepPreferences, restorePreferences } from './keptPreferences';

/** Fills the preferences from the server, or with those of the last good start. */
export function getPreferences(): void {
  const restore = () => {
    restorePreferences();
    adaptToPreferences();
  };
  if (!navigator.onLine) {
    restore();
    return;
  }
  const fail = (problem: string) => {
    LOGGER.error('PREFERENCES error', problem);
    restore();
  };
  fetchServerScript('PREFERENCES', fail, (script) => {
    // The script itself holds the token of the session.
    LOGGER.info('PREFERENCES result ', script.length);
    attempt(
      () => evaluateMetadata(script),
      fail,
      () => {
        runSafely(keepPreferences);
        getAppDetails();
        adaptToPreferences();
      },
    );
  });
}

function adaptToPreferences(): void {
  vq.downloadProvider.reInitConstantobj();
  vq.templateManager.reInitIsJsFile();
}

Object.assign(globalThis, { getPreferences });
