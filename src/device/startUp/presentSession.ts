import { evaluateMetadata } from './evaluateMetadata';
import { metadataLayer } from './metadataLayer';

/** The session that the server knows for this browser. It may have begun in another window, and with another user. */
export interface PresentSession {
  token: string;
  userName: string | null;
}

/** Reads the server's preferences. The page keeps its own until the next start, because its screens are drawn with them. */
export function readPreferences(script: string): PresentSession {
  const { preferences, systemPreferences } = metadataLayer;
  const [user, system] = [preferences.getSettings(), systemPreferences.getSettings()];
  try {
    systemPreferences.setSettings({ ...system, getCSRFUniqueId: null });
    evaluateMetadata(script);
    const token = systemPreferences.getCSRFUniqueId();
    if (!token) throw new Error('The preferences have no token.');
    return { token: String(token), userName: preferences.getLoggedInUserName() };
  } finally {
    preferences.setSettings(user);
    systemPreferences.setSettings(system);
  }
}

export function takeToken(token: string): void {
  metadataLayer.systemPreferences.setSettings({ getCSRFUniqueId: token });
}
