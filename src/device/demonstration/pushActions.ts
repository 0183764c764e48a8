import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import type { PushAction } from '../facades/pushNotification/registerPushActions';

declare global {
  var accept: () => void;
  var reject: (error: unknown) => void;
  var pushActions: Record<string, PushAction[]>;
}

function accept(): void {
  needs.launch({ workspaceId: 'PAYMENT_WS' });
}

function reject(error: unknown): void {
  LOGGER.info(error);
}

/** An example for `registerPushActions`, which is not registered by default. */
export const pushActions: Record<string, PushAction[]> = {
  123: [
    { icon: 'accept', title: 'Accept1', callbackName: 'accept', callback: accept },
    { icon: 'reject', title: 'Reject1', callbackName: 'reject', callback: reject },
  ],
};

Object.assign(globalThis, { accept, reject, pushActions });
