import { LOGGER } from '../log/logger';
import { vq } from '../root';

declare global {
  interface VqRoot {
    MessageBus: typeof MessageBus;
  }
  interface VqComm {
    MessageBus: typeof MessageBus;
  }
}

// What travels under an event name is agreed between its publisher and its subscribers.
// biome-ignore lint/suspicious/noExplicitAny: see above
export type BusCallback = (data: any, event: string) => void;

interface Subscription {
  namespace: string;
  scope: unknown;
  callback: BusCallback;
}

/**
 * Lists are replaced and never changed, so a running publish keeps the list with which it started.
 */
const subscriptions = new Map<string, readonly Subscription[]>();

const subscriptionsTo = (event: string) => subscriptions.get(event) ?? [];

/** The only way in which independent parts of the app exchange events. */
export const MessageBus = {
  subscribe(event: string, namespace: string, scope: unknown, callback: BusCallback): void {
    const known = subscriptionsTo(event).some(
      (one) => one.namespace === namespace && one.scope === scope && one.callback === callback,
    );
    if (!known) {
      subscriptions.set(event, [...subscriptionsTo(event), { namespace, scope, callback }]);
    }
  },

  publish(event: string, data?: unknown): void {
    for (const { scope, callback } of subscriptionsTo(event)) {
      try {
        callback.call(scope, data, event);
      } catch (error) {
        LOGGER.error(error);
      }
    }
  },

  unsubscribe(event: string, namespace: string, scope: unknown): void {
    subscriptions.set(
      event,
      subscriptionsTo(event).filter((one) => one.namespace !== namespace || one.scope !== scope),
    );
  },
};

vq.comm.MessageBus = MessageBus;
vq.MessageBus = MessageBus;
