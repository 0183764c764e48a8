import { vq } from '#core/root';
import { isProceedToPayment } from '../../common/orders/orderState';
import { showError } from '../../common/screens/dialogBox';
import type { OrderDialog } from '../dialog/orderDialog';
import { refreshList } from '../dialog/refreshList';
import { requestFirstCode } from '../oneTimeCode/codeRequests';
import type { OrderRecord } from '../record/orderRecord';
import { isViewSuccess } from '../requests/answers';
import { askView, changeInView } from '../requests/requests';
import { showFailure } from '../requests/showFailure';
import { doOrderAcceptance } from './acceptanceWindow';
import { askTaxes } from './askTaxes';
import { orderOfButton, orderOfRecord, type PlacedOrder } from './placedOrder';
import { showsCodeRows } from './windowState';

const showFault = () => showError('Something went wrong.');

/** Returns the state of the seller's bank guarantee for an order, or undefined if the request has failed. */
async function getEBGStatus(orderNo: string): Promise<string | undefined> {
  const result = await askView(
    'ORDERS_VIEW2',
    { ORDER_ACTION_API: 'CHECK_EPBG_STATUS' },
    { orderNo },
  );
  if (!result) return undefined;
  const status = String(result.epbg_status ?? '');
  if (isViewSuccess(result) && status !== 'epbgSystemFailure') return status;
  showFault();
  return undefined;
}

/**
 * Finds out what the order needs before it can be accepted, and opens the window for that. If the user has gone on to
 * something else by then, no window opens.
 */
async function prepareAcceptance(
  order: PlacedOrder,
  widgetId: string,
  isWanted: () => boolean,
): Promise<void> {
  const { orderNo } = order;
  const ebgStatus = await getEBGStatus(orderNo);
  if (ebgStatus === undefined) return;
  const taxes = await askTaxes(orderNo);
  if (!taxes || !isWanted()) return;
  const state = { ...order, ebgStatus, paymentEnabled: vq.zav.paymentEnabled === true };
  const otp_reference = showsCodeRows(state)
    ? await requestFirstCode(orderNo, 'acceptOrderGenerate', widgetId)
    : '';
  if (otp_reference === undefined || !isWanted()) return;
  await doOrderAcceptance({
    order,
    widgetId,
    state,
    taxes: taxes.responseCode === 'FAIL' ? {} : taxes,
    otp_reference,
    requestGuarantee: ProceedRequestEBG,
    isChargeDue,
  });
}

/** Loads an order anew. Resolves without one if the user has been told of a failure. */
async function loadOrder(orderNo: string): Promise<PlacedOrder | undefined> {
  const record = await askView('ORDER_SUM_FULL_VIEW', {}, { __LISTVIEW_REQUEST: 'Y', orderNo });
  if (!record) return undefined;
  const order = orderOfRecord(record as OrderRecord);
  if (order.orderNo) return order;
  showFault();
  return undefined;
}

/** Replaces the window by one for the present state of its order. */
const replaceWindow = (dialog: OrderDialog, order: PlacedOrder): Promise<void> =>
  prepareAcceptance(order, dialog.widgetId, () => dialog.isOpen);

/** Reloads the order, and replaces its window. */
async function showAcceptOrderPopUp(dialog: OrderDialog): Promise<void> {
  const order = await loadOrder(dialog.orderNo);
  if (order) await replaceWindow(dialog, order);
}

/**
 * Returns whether the order still awaits its charge. That may have been paid without the app's knowledge, if the app
 * has reloaded in the meantime. Then the window is replaced by one for the next step.
 */
async function isChargeDue(dialog: OrderDialog): Promise<boolean> {
  const order = await loadOrder(dialog.orderNo);
  if (!order || !dialog.isOpen) return false;
  if (isProceedToPayment(order.wfStage, order.wfStatus)) return true;
  refreshList(dialog.widgetId);
  await replaceWindow(dialog, order);
  return false;
}

async function ProceedRequestEBG(dialog: OrderDialog): Promise<void> {
  const { orderNo, widgetId } = dialog;
  const operation = { ORDER_ACTION_API: 'REQUEST_EPBG' };
  const reload = () => refreshList(widgetId);
  const result = await changeInView('ORDERS_VIEW2', operation, { orderNo }, reload);
  if (!result) return;
  if (!isViewSuccess(result)) {
    // The window would still offer what a colleague may have requested already.
    dialog.close();
    showFailure(result, 'Something went wrong.', reload);
    return;
  }
  await showAcceptOrderPopUp(dialog);
  // If the new window has failed to open, the old one would still offer what has been done.
  dialog.close();
}

/** Lets the seller accept the order whose button was tapped. */
export const acceptOrder = (button: HTMLElement, widgetId: string): Promise<void> =>
  prepareAcceptance(orderOfButton(button), widgetId, () => button.isConnected);
