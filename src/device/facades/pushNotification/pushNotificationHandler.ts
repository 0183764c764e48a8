import { asUsersStep } from '#core/events/latestStep';
import { LOGGER } from '#core/log/logger';
import { container, type Fail, type Ok } from '../../container/container';
import { DeviceHandler, logMissingPlugin } from '../deviceHandler';
import type { PushArguments } from './pushNotification';

interface PushRegistration {
  args: Required<Pick<PushArguments, 'ecb'>>;
  tokenHandler: Ok<string>;
  errorHandler: Fail;
  notificationSuccessHandler?: Ok<object>;
  notificationFailureHandler?: Fail;
}

export class HybridPushNotificationHandler extends DeviceHandler {
  register({
    args,
    tokenHandler,
    errorHandler,
    notificationSuccessHandler = args.ecb,
    notificationFailureHandler = (error) => LOGGER.error(error),
  }: PushRegistration): void {
    if (!container.push) {
      logMissingPlugin('push.register skipped');
      return;
    }
    container.push.requestPermission();
    container.push.getToken(tokenHandler, errorHandler);
    container.push.onNotificationOpen(
      asUsersStep(notificationSuccessHandler),
      notificationFailureHandler,
    );
  }

  refreshToken({ tokenHandler, errorHandler }: PushRegistration): void {
    if (container.push) container.push.onTokenRefresh(tokenHandler, errorHandler);
    else logMissingPlugin('push.refreshToken skipped');
  }
}
