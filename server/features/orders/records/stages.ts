/** The stage and the caption of each status. */
export const STATES = {
  WaitingForSellerConfirmation: { wfStage: 'OrderPlaced', caption: 'Order placed' },
  WaitingForSellerPayment: { wfStage: 'OrderPlaced', caption: 'Waiting for your payment' },
  WaitingForPaymentConfirmation: { wfStage: 'OrderPlaced', caption: 'Payment being confirmed' },
  WaitingForEpbgConfirmation: { wfStage: 'OrderPlaced', caption: 'Bank guarantee being checked' },
  OrderExpired: { wfStage: 'OrderPlaced', caption: 'Order expired' },
  SellerAccepted: { wfStage: 'OrderAccepted', caption: 'Order accepted' },
  PartlyDispatched: { wfStage: 'FullfillmentInProgress', caption: 'Being delivered' },
  PaymentCompleted: { wfStage: 'OrderPaid', caption: 'Order paid' },
  OrderCompleted: { wfStage: 'OrderCompleted', caption: 'Order completed' },
  OrderCancelled: { wfStage: 'OrderCancelled', caption: 'Order cancelled' },
  OrderRejected: { wfStage: 'OrderRejected', caption: 'Order declined' },
} as const;

/** The stages, in their order. */
export const STAGE_NAMES: Record<string, string> = {
  OrderPlaced: 'Placed',
  OrderAccepted: 'Accepted',
  FullfillmentInProgress: 'Being delivered',
  OrderPaid: 'Paid',
  OrderCompleted: 'Completed',
  OrderCancelled: 'Cancelled',
  OrderRejected: 'Declined',
};

/**
 * The type comes from the keys of STATES, so a status added there is at once a valid argument for
 * stateFields, and a misspelt one fails to compile.
 */
export type Status = keyof typeof STATES;

/** Returns the fields for an order's state, which always change together. */
export function stateFields(wfStatus: Status) {
  // Several statuses share a stage, so the stage can't be turned back into a status. For example,
  // WaitingForSellerPayment gives the stage OrderPlaced, and both captions read "Waiting for your
  // payment". The captions come from the status and not from STAGE_NAMES, which would say "Placed"
  // here.
  const { wfStage, caption } = STATES[wfStatus];
  return { stageCaption: caption, statusCaption: caption, wfStage, wfStatus };
}
