import { plainText } from '#core/dialogs/plainText';
import { VRB } from '#core/texts/resourceBundle';
import { type AppContainer, type AppRecord, appContainers } from '#metadata/holders/appContainers';

/** Returns what the metadata says of a widget's apps. */
export const containerRecord = (widgetId: string): AppContainer =>
  (appContainers.getAppContainerMetadata(widgetId) ?? {}) as AppContainer;

/** Returns a text as the container of the apps names it, or else its key. */
export function containerText(widgetId: string, key = ''): string {
  const frameworkKey = VRB.getFWBundleKey();
  const { BUNDLE_KEY } = containerRecord(widgetId);
  return plainText(VRB.getBundleValue(BUNDLE_KEY, key, frameworkKey)) || key;
}

export const appLabel = ({ APP_DISPLAY_NM_KEY }: AppRecord, widgetId: string): string =>
  containerText(widgetId, APP_DISPLAY_NM_KEY);

export const isFavourite = ({ IS_FAV_APP }: AppRecord): boolean => IS_FAV_APP === 'Y';
