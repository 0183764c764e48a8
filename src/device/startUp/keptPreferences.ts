import { LOGGER } from '../../core/log/logger';
import { needs } from '../../core/needs';
import { evaluateMetadata } from './evaluateMetadata';
import { metadataLayer } from './metadataLayer';

const layoutKey = 'APP_LAYOUT';
const scriptKey = 'APP_PREFERENCES';

/** Keeps the preferences for starts without a network. The token of this session stays out. */
export function keepPreferences(script: string): void {
  const layout = metadataLayer.preferences.getLayout();
  if (layout) localStorage.setItem(layoutKey, layout);
  const token = needs.systemPreferences.getCSRFUniqueId();
  localStorage.setItem(scriptKey, token ? script.replaceAll(token, '') : script);
}

/** Puts back the preferences of the last good start, as far as this version of the app knows them. */
export function restorePreferences(): void {
  try {
    evaluateMetadata(localStorage.getItem(scriptKey) ?? '');
  } catch (error) {
    LOGGER.error(error);
  }
  metadataLayer.preferences.setApplicaionLayout(localStorage.getItem(layoutKey));
}
