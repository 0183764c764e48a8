import { systemPreferences } from '#metadata/preferences/preferences';

const usualIdleTime = 14_000;

/** Returns after how many milliseconds an idle user is asked, in spite of the setting's name. */
export function idleTime(): number {
  const setting = Number(systemPreferences.getIdleSessionTimeoutInSeconds());
  return setting > 0 ? setting : usualIdleTime;
}
