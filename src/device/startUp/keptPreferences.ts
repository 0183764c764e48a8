import { runSafely } from '#core/log/runSafely';
import { decode, encode } from '#core/values/encoding';
import { metadataLayer } from './metadataLayer';

const layoutKey = 'APP_LAYOUT';
const settingsKey = 'APP_PREFERENCES';

/**
 * Stores the preferences for starts without a network, if the app can start with them. The token of
 * this session is left out.
 */
export function keepPreferences(): void {
  const { preferences, systemPreferences } = metadataLayer;
  const layout = preferences.getLayout();
  if (!layout || !systemPreferences.getFramework()) return;
  localStorage.setItem(layoutKey, layout);
  const { getCSRFUniqueId: _token, ...system } = systemPreferences.getSettings();
  localStorage.setItem(settingsKey, encode({ user: preferences.getSettings(), system }));
}

/** Deletes the user's name. A start without a network needs the other preferences. */
export function forgetUserName(): void {
  runSafely(() => {
    const kept = decode(localStorage.getItem(settingsKey) ?? 'null');
    if (!kept?.user) return;
    const { getLoggedInUserName: _name, ...user } = kept.user;
    localStorage.setItem(settingsKey, encode({ ...kept, user }));
  });
}

/**
 * Restores the preferences of the last successful start, as far as this version of the app knows
 * them.
 */
export function restorePreferences(): void {
  const { preferences, systemPreferences } = metadataLayer;
  runSafely(() => {
    const { user = {}, system = {} } = decode(localStorage.getItem(settingsKey) ?? '{}');
    preferences.setSettings(user);
    systemPreferences.setSettings(system);
  });
  preferences.setApplicaionLayout(localStorage.getItem(layoutKey));
}
