import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import type { Fail, Ok, PushNotification } from '../../container/container';
import { createFacade } from '../facade';

declare global {
  interface VqEnvComm {
    pushNotification: typeof pushNotification;
  }
}

export interface PushArguments {
  badge?: boolean;
  sound?: boolean;
  alert?: boolean;
  /** Gets the notifications that the user opens. */
  ecb?: Ok<PushNotification>;
}

interface PushOperations {
  register(
    tokenHandler: Ok<string>,
    errorHandler: Fail,
    args?: PushArguments,
    notificationHandler?: Ok<PushNotification>,
  ): void;
}

function logNotification(notification: PushNotification): void {
  for (const field of ['alert', 'sound', 'badge'] as const) {
    const value = notification[field];
    if (!isEmpty(value)) LOGGER.log(`${field}${value}`);
  }
}

const defaultArguments: PushArguments = {
  badge: true,
  sound: true,
  alert: true,
  ecb: logNotification,
};

/**
 * Registers the app for push messages, and calls back with the token that the server needs to send
 * them.
 */
export const pushNotification = createFacade<PushOperations>('comm', {
  register: {
    feature: 'push notification',
    pass(tokenHandler, errorHandler, given, notificationHandler) {
      // All registrations share the default record. So a handler of its own is added to a copy.
      const args = given ?? (notificationHandler ? { ...defaultArguments } : defaultArguments);
      args.ecb = notificationHandler ?? logNotification;
      return [{ args, tokenHandler, errorHandler }];
    },
  },
});

vq.env.comm.pushNotification = pushNotification;
