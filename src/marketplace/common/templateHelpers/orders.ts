/*
 * Supplies the helpers by which templates choose what to show of an order, such as its payment,
 * acceptance, progress and invoice. Tests from orderState are wrapped by condition here, some of
 * them negated, and the others are written in place from the stage, status, payment id or user.
 * The values for the progress bar come from orderSteps.
 */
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
import { getValueForKey } from '../session/settings';
import { userDetails } from '../session/userDetails';
import { checkAllQtyDispatched, orderSteps } from './orderSteps';

/**
 * In these stages isOnItsWay is false whatever the status. In OrderPlaced the status decides:
 * OrderExpired shows no progress, WaitingForSellerPayment does.
 */
const endStages = ['OrderPaid', 'OrderCancelled', 'OrderRejected', 'OrderCompleted'];

/** An order that the seller has not answered, or not in time, has no progress to show. */
const isOnItsWay = (stage: unknown, status: unknown): boolean =>
  !endStages.includes(String(stage)) &&
  !(
    stage === 'OrderPlaced' &&
    ['OrderExpired', 'WaitingForSellerConfirmation'].includes(String(status))
  );

/** A payment gets its id before there is a receipt. */
const hasReceipt = (status: unknown, paymentId: unknown): boolean =>
  status !== 'WaitingForPaymentConfirmation' && !isEmpty(paymentId) && String(paymentId) !== '-1';

/**
 * The order of arguments differs between these tests: showTrackOrder takes the stage and then the
 * status, viewInvoiceButton the status and then the payment id, and hideAcceptOrderAddressDDL the
 * status alone.
 */
export const orderBlocks = {
  isPaymentDone: condition(isPaymentDone),
  isPaymentPending: condition(isPaymentPending),
  pendingEBGConfirmation: condition(pendingEBGConfirmation),
  showProceedToPayment: condition(isProceedToPayment),
  hidePaymentBreakup: condition((stage, status) => !waitsForMoney(stage, status)),
  hideAcceptOrderAddressDDL: condition((status) => status !== 'WaitingForSellerPayment'),
  showAcceptOrder: condition(canBeAccepted),
  showTrackOrder: condition(isOnItsWay),
  viewInvoiceButton: condition(hasReceipt),
  isSellerEBGEnabled: condition(
    () => userDetails.isSeller() && getValueForKey('EBG_ENABLED') === 'Y',
  ),
};

export const orderValues = { checkAllQtyDispatched, orderSteps };
