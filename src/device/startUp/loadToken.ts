import { vq } from '#core/root';
import { fetchServerScript } from '../requests/serverScript';
import { evaluateMetadata } from './evaluateMetadata';
import { metadataLayer } from './metadataLayer';

let loading: Promise<string> | undefined;

/**
 * Returns the token from the server's preferences. All others stay as they are until the next start,
 * because the screens are drawn with them.
 */
async function loadToken(): Promise<string> {
  const { preferences, systemPreferences } = metadataLayer;
  const script = await fetchServerScript('PREFERENCES');
  const [user, system] = [preferences.getSettings(), systemPreferences.getSettings()];
  try {
    evaluateMetadata(script);
    system.getCSRFUniqueId = systemPreferences.getCSRFUniqueId();
  } finally {
    preferences.setSettings(user);
    systemPreferences.setSettings(system);
  }
  if (!system.getCSRFUniqueId) throw new Error('The preferences have no token.');
  return String(system.getCSRFUniqueId);
}

/** Several requests may need the token at once. */
vq.env.loadToken = () => {
  loading ??= loadToken().finally(() => {
    loading = undefined;
  });
  return loading;
};
