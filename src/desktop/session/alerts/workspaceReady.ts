import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { decode } from '#core/values/encoding';
import { stringToBoolean } from '#core/values/flags';
import { systemPreferences } from '#metadata/preferences/preferences';
import { widgetFactory } from '../../widgets/building/widgetFactory';
import { alertListener } from './alertListener';

declare global {
  interface VqRoot {
    preloadResources: typeof preloadResources;
  }
}

/** Loads pictures that the app will need if the server can't be reached. */
function preloadResources(): void {
  const setting = systemPreferences.getPreloadResources();
  if (!setting) return;
  try {
    const { PRELOAD_KEY = [] }: { PRELOAD_KEY?: string[] } = decode(setting);
    for (const address of PRELOAD_KEY) new Image(0, 0).src = address;
  } catch (error) {
    LOGGER.error("The list of pictures to preload can't be read", error);
  }
}

widgetFactory.on('workspaceready', () => {
  preloadResources();
  if (stringToBoolean(systemPreferences.isAlertViaPiggyBack())) {
    alertListener.processHighUnPoppedupAlerts();
  }
});

vq.preloadResources = preloadResources;
