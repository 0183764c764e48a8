/** The stage and the status of an order, and the id of its payment, "-1" while there is none. */
type State = [stage: unknown, status: unknown, paymentId?: unknown];

const waitsFor =
  (awaited: string) =>
  (...[stage, status]: State): boolean =>
    stage === 'OrderPlaced' && status === awaited;

const waitsForSeller = waitsFor('WaitingForSellerConfirmation');

export const isProceedToPayment = waitsFor('WaitingForSellerPayment');
export const isPaymentPending = waitsFor('WaitingForPaymentConfirmation');
export const pendingEBGConfirmation = waitsFor('WaitingForEpbgConfirmation');

export const isPaymentDone = (...state: State): boolean =>
  waitsForSeller(...state) && String(state[2]) !== '-1';

/** Returns whether the order waits for the payment, or for the confirmation of the payment or the bank guarantee. */
export const waitsForMoney = (...state: State): boolean =>
  isProceedToPayment(...state) || isPaymentPending(...state) || pendingEBGConfirmation(...state);

export const canBeAccepted = (...state: State): boolean =>
  waitsForMoney(...state) || waitsForSeller(...state);

/** Returns the key of the text for the button of the next step. */
export const getESignText = (...state: State): string =>
  isProceedToPayment(...state) ? 'PROCEED_PAYMENT' : 'proceed_to_e-Sign';
