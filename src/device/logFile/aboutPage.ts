import { LOGGER } from '#core/log/logger';
import { isDefined, isFunction } from '#core/values/kinds';
import { container, type Fail, type Ok } from '../container/container';

/** Opens the app's page in the phone's settings, which shows the data of the app and the phone. */
export function showAboutPage(success?: Ok, error?: Fail): void {
  const callbacks = [success, error].filter(isDefined);
  if (!container.appPreferences) {
    LOGGER.info('The about page was skipped: the native plugin is not registered.');
  } else if (callbacks.every(isFunction) && (success || !error)) {
    container.appPreferences.show(...(callbacks as [Ok?, Fail?]));
  } else {
    LOGGER.info('About page was invoked with incorrect Arguments');
  }
}
