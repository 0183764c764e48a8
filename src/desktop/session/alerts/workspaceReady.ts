/*
 * Reacts to two events. Once a workspace is ready, pictures named in the preferences start to load
 * and, if the preference for it is set, the number of alerts is requested. Before a request of the
 * toolkit, the same preference decides whether a listener class gets the options.
 */
import { LOGGER } from '#core/log/logger';
import { runSafely } from '#core/log/runSafely';
import { vq } from '#core/root';
import { decode } from '#core/values/encoding';
import { stringToBoolean } from '#core/values/flags';
import { systemPreferences } from '#metadata/preferences/preferences';
import { type PreparedOptions, requests } from '../../toolkit/requests/request';
import { widgetFactory } from '../../widgets/building/widgetFactory';
import { alertListener } from './alertListener';

declare global {
  interface VqRoot {
    preloadResources: typeof preloadResources;
  }
  interface VqUtil {
    globalBeforeAjaxRequestListner: typeof RequestListener;
  }
}

/** Loads pictures that the app will need if the server can't be reached. */
function preloadResources(): void {
  const setting = systemPreferences.getPreloadResources();
  if (!setting) return;
  try {
    // A setting of {"PRELOAD_KEY":["/warning.png"]} loads one picture. Without the key nothing
    // loads, and unreadable text only reaches the log, so the alerts are still requested.
    const { PRELOAD_KEY = [] }: { PRELOAD_KEY?: string[] } = decode(setting);
    for (const address of PRELOAD_KEY) new Image(0, 0).src = address;
  } catch (error) {
    LOGGER.error("The list of pictures to preload can't be read", error);
  }
}

/** Does nothing by itself. Scripts replace it to change each request on which alerts ride. */
class RequestListener {
  processPiggyReq(_options: PreparedOptions): void {}
}

const asksForAlerts = (): boolean => stringToBoolean(systemPreferences.isAlertViaPiggyBack());

requests.on('beforerequest', (_request: unknown, options: PreparedOptions) => {
  if (!asksForAlerts()) return;
  // Looks the class up at the time of the request, so a replacement set later takes effect.
  runSafely(() => new vq.util.globalBeforeAjaxRequestListner().processPiggyReq(options));
});

widgetFactory.on('workspaceready', () => {
  preloadResources();
  if (asksForAlerts()) alertListener.processHighUnPoppedupAlerts();
});

vq.preloadResources = preloadResources;
vq.util.globalBeforeAjaxRequestListner = RequestListener;
