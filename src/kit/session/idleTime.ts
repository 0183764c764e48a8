import { systemPreferences } from '#metadata/preferences/preferences';

const usualIdleTime = 14_000;

/**
 * Returns the number of milliseconds after which an idle user is asked whether to stay. The
 * setting's name suggests something else.
 */
export function idleTime(): number {
  const setting = Number(systemPreferences.getIdleSessionTimeoutInSeconds());
  return setting > 0 ? setting : usualIdleTime;
}
