import { isEmpty } from '#core/values/kinds';
import { condition } from '#kit/templateHelpers/conditions';
import {
  canBeAccepted,
  isPaymentDone,
  isPaymentPending,
  isProceedToPayment,
  pendingEBGConfirmation,
  waitsForMoney,
} from '../orders/orderState';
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
  isPaymentDone: condition(isPaymentDone),
  isPaymentPending: condition(isPaymentPending),
  pendingEBGConfirmation: condition(pendingEBGConfirmation),
  showProceedToPayment: condition(isProceedToPayment),
  hidePaymentBreakup: condition((stage, status) => !waitsForMoney(stage, status)),
  hideAcceptOrderAddressDDL: condition((status) => status !== 'WaitingForSellerPayment'),
  showAcceptOrder: condition(canBeAccepted),
  showTrackOrder: condition(isOnItsWay),
  viewInvoiceButton: condition((_status, id) => !isEmpty(id) && String(id) !== '-1'),
};

export const orderValues = { checkAllQtyDispatched, orderSteps };
