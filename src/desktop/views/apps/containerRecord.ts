import { nameInBundle } from '#core/texts/nameInBundle';
import { VRB } from '#core/texts/resourceBundle';
import { type AppContainer, type AppRecord, appContainers } from '#metadata/holders/appContainers';

/** Returns the record of a widget's apps. */
export const containerRecord = (widgetId: string): AppContainer =>
  (appContainers.getAppContainerMetadata(widgetId) ?? {}) as AppContainer;

/** Returns a widget's apps. The servers send an empty text for an empty list. */
export const appsOf = (widgetId: string): AppRecord[] => containerRecord(widgetId).CHILD_APPS || [];

/** Returns a text from the bundle of the apps' container, or else its key. */
export function containerText(widgetId: string, key = ''): string {
  const { BUNDLE_KEY } = containerRecord(widgetId);
  return nameInBundle(BUNDLE_KEY, key, VRB.getFWBundleKey());
}

export const appLabel = ({ APP_DISPLAY_NM_KEY }: AppRecord, widgetId: string): string =>
  containerText(widgetId, APP_DISPLAY_NM_KEY);

export const isFavourite = ({ IS_FAV_APP }: AppRecord): boolean => IS_FAV_APP === 'Y';
