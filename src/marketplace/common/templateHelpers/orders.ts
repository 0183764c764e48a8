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
import { checkAllQtyDispatched, orderSteps } from './orderSteps';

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

export const orderValues = { checkAllQtyDispatched, orderSteps };
