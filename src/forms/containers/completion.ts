declare global {
  /** Business code prepares this event, to lead the user on when a transaction is complete. */
  var transactionComplete: Event | undefined;
}

/** Returns false when there is nothing to open. */
export function announceCompletion(): boolean {
  const event = globalThis.transactionComplete;
  if (event) globalThis.dispatchEvent(event);
  return Boolean(event);
}
