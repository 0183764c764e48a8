import { LOGGER } from '#core/log/logger';
import { stringToBoolean } from '#core/values/flags';
import { loadLater } from '#kit/document/page/lateLibraries';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { NavigatedList } from './arrowKeys';
import { letKeysReachNew } from './rowKeys';

let arrowKeys: typeof import('./arrowKeys') | undefined;

/** Lets the Tab key reach the rows and, if the system preferences enable them, the arrow keys, too. */
export function navigateRows(list: NavigatedList): void {
  const { body, viewConf, params } = list;
  letKeysReachNew(body, viewConf);
  if (!stringToBoolean(systemPreferences.isKeyNavEnabled()) || params?.disableKeyNavigation) return;
  // A key that turns the page is released on the new one, whose rows must be ready by then.
  if (arrowKeys) {
    arrowKeys.bindArrowKeys(list);
    return;
  }
  import('./arrowKeys').then(
    (code) => {
      arrowKeys = code;
      if (body.isConnected) code.bindArrowKeys(list);
    },
    (error) => LOGGER.error('The arrow keys of a list could not be loaded', error),
  );
}

// Scripts find the key navigator, too.
loadLater(() => import('./keyNavigator'));
