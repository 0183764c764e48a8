import { isEmpty } from '../../../core/values/tests';
import { blockTest } from '../../../kit/templateHelpers/blockTests';
import {
  canBeAccepted,
  isPaymentDone,
  isPaymentPending,
  isProceedToPayment,
  pendingEBGConfirmation,
  waitsForMoney,
} from '../util/orderState';
import { sumOf } from '../util/sums';

const endStages = ['OrderPaid', 'OrderCancelled', 'OrderRejected', 'OrderCompleted'];

/** An order that the seller has not answered, or not in time, goes nowhere yet. */
const isOnItsWay = (stage: unknown, status: unknown): boolean =>
  !endStages.includes(String(stage)) &&
  !(
    stage === 'OrderPlaced' &&
    ['OrderExpired', 'WaitingForSellerConfirmation'].includes(String(status))
  );

export const orderBlocks = {
  isPaymentDone: blockTest(isPaymentDone),
  isPaymentPending: blockTest(isPaymentPending),
  pendingEBGConfirmation: blockTest(pendingEBGConfirmation),
  showProceedToPayment: blockTest(isProceedToPayment),
  hidePaymentBreakup: blockTest((stage, status) => !waitsForMoney(stage, status)),
  hideAcceptOrderAddressDDL: blockTest((status) => status !== 'WaitingForSellerPayment'),
  showAcceptOrder: blockTest(canBeAccepted),
  showTrackOrder: blockTest(isOnItsWay),
  viewInvoiceButton: blockTest((_status, id) => !isEmpty(id) && String(id) !== '-1'),
};

export const orderValues = {
  /** How far the order's bar has come at the step of the dispatch: 3 is all, 2 a part. */
  checkAllQtyDispatched(quantity: unknown, items?: Record<string, unknown>[]): number {
    const dispatched = sumOf(items, 'dispatchedQty');
    if (dispatched === 0) return 0;
    return dispatched >= Number(quantity) ? 3 : 2;
  },
};
