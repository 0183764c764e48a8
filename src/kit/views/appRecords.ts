import { nameInBundle } from '#core/texts/nameInBundle';
import { type AppRecord, appContainers } from '#metadata/holders/appContainers';

/** Names the apps by the bundle of their container. */
export function nameApps(apps: AppRecord[], bundleKey?: string): void {
  for (const app of apps) {
    app.widgetTitle = nameInBundle(bundleKey, app.APP_DISPLAY_NM_KEY);
  }
}

/** Returns the apps that a container does not show yet. */
export const otherApps = (shownIds: string[]): AppRecord[] =>
  (appContainers.getAllApps() ?? []).filter(({ APP_ID }) => !shownIds.includes(String(APP_ID)));
