import { needs } from '#core/needs';
import { encode } from '#core/values/encoding';
import { isProceedToPayment } from '../../common/orders/orderState';
import { publishOperations } from '../../common/publishOperations';
import { runOnce } from '../../common/requests/runOnce';
import { showDialogBox } from '../../common/screens/dialogBox';
import { leavePage } from '../../common/session/leavePage';
import { setGlobal } from '../../common/session/sessionValues';
import { amountText } from '../../common/values/decimals';
import { zav } from '../../common/zav';
import { closeDialog, isWanted, type OrderStep } from '../dialog/orderStep';
import { refreshList } from '../dialog/refreshList';
import { verifyCode } from '../oneTimeCode/codeEntry';
import { rememberPayment, whenBack } from '../payment/comingBack';
import { ownCharge } from '../payment/ownCharge';
import { payCharge } from '../payment/payCharge';
import { showToastOnHybrid } from '../payment/showToastOnHybrid';
import { ownReasonIn, reasonIn } from '../rejection/rejectedReason';
import { isSigningOn, proceedToeSign } from '../signing/proceedToeSign';
import { loadOrder } from './loadOrder';
import type { PlacedOrder } from './placedOrder';
import { processOrder } from './processOrder';

declare global {
  /** These open the window, whose steps they are themselves. */
  var showAcceptOrderPopUp: (
    widgetId: string,
    contractNumber: string,
    isStillWanted?: () => boolean | Promise<boolean>,
  ) => Promise<unknown>;
  var ProceedRequestEBG: (step: OrderStep) => Promise<unknown>;
}

/**
 * Returns the order if it still awaits its charge. That may have been paid without the app's knowledge, if the app has
 * reloaded in the meantime. Then the window is replaced by one for the next step.
 */
async function loadUnpaid(step: OrderStep): Promise<PlacedOrder | undefined> {
  const { orderNo, widgetId } = step;
  const order = await loadOrder(orderNo);
  if (!order || !(await isWanted(step))) return undefined;
  if (isProceedToPayment(order.wfStage, order.wfStatus)) return order;
  refreshList(widgetId);
  await showAcceptOrderPopUp(widgetId, orderNo, () => isWanted(step));
  return undefined;
}

function openPayment(step: OrderStep, order: PlacedOrder): void {
  const { orderNo, widgetId, billingAddress } = step;
  // The app's own window knows the amount. The step of a script may only have the order's value.
  const ownAmount = () => amountText(ownCharge(step.totalValue || order.totalValue).total);
  const amount = step.amount || ownAmount();
  zav.proceedToEsign = true;
  // In a browser, the page for paying may take the app's place.
  setGlobal('proceedToEsign', 'true');
  closeDialog(step);
  const reload = () => refreshList(widgetId);
  const charge = { contractNumber: orderNo, amount, billingAddress };
  const window = payCharge(charge, (result) => showToastOnHybrid(encode([result])), reload);
  if (window) rememberPayment(window);
  else whenBack(reload);
}

async function pay(step: OrderStep): Promise<void> {
  if (!step.billingAddress && !needs.isHybrid) {
    showDialogBox('USERDEFINED', 'Warning', 'Select an address');
    return;
  }
  const order = await loadUnpaid(step);
  if (order) leavePage(() => openPayment(step, order));
}

async function book(step: OrderStep, action: 'ACCEPT_ORDER' | 'DECLINE_ORDER', reason = '') {
  const close = () => closeDialog(step);
  const isDone = await processOrder(action, step.orderNo, step.widgetId, reason, close);
  // An operation of a script leaves this to the app.
  if (isDone !== false) close();
}

async function decline(step: OrderStep): Promise<void> {
  const window = step.acceptDialog?.frame;
  const reason = window && reasonIn(window);
  if (reason) {
    await book(step, 'DECLINE_ORDER', reason);
    return;
  }
  const enterAgain = () => void (window && ownReasonIn(window).trigger('focus'));
  showDialogBox('USERDEFINED', 'Warning', 'Please Provide valid  reason', enterAgain);
}

/** Runs the step for the control that was tapped in the window for accepting or declining an order. */
async function proceed(step: OrderStep): Promise<void> {
  const { orderNo, action, targetButton, acceptDialog } = step;
  if (action === 'DECLINE_ORDER') await decline(step);
  else if (targetButton === 'proceedToPayment') await runOnce(`pay ${orderNo}`, () => pay(step));
  else if (!targetButton || !acceptDialog) await book(step, 'ACCEPT_ORDER');
  else if (isSigningOn()) await proceedToeSign(orderNo, acceptDialog, step.widgetId);
  else await verifyCode(step, acceptDialog);
}

export const { ProceedAcceptence } = publishOperations({ ProceedAcceptence: proceed });
