import { ownGlobal } from '#core/values/ownGlobal';

declare global {
  /** Business code prepares this event, which opens the next screen after a transaction. */
  var transactionComplete: Event | undefined;
}

/** Returns false if there is nothing to open. */
export function announceCompletion(): boolean {
  const event = ownGlobal('transactionComplete');
  if (event) globalThis.dispatchEvent(event);
  return Boolean(event);
}
