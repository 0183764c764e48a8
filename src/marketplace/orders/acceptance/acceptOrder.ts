import { vq } from '#core/root';
import { noteScreen } from '#workspace/utilities/noteScreen';
import { publishOperations } from '../../common/publishOperations';
import { runOnce } from '../../common/requests/runOnce';
import { showError } from '../../common/screens/dialogBox';
import { closeDialog, isWanted, type OrderStep } from '../dialog/orderStep';
import { refreshList } from '../dialog/refreshList';
import { requestFirstCode } from '../oneTimeCode/codeRequests';
import { isViewSuccess } from '../requests/answers';
import { askView, changeInView } from '../requests/requests';
import { showFailure } from '../requests/showFailure';
import { doOrderAcceptance, doOrderAcceptane } from './acceptanceWindow';
import { askTaxes } from './askTaxes';
import { loadOrder } from './loadOrder';
import { buttonOfOrder, orderOfButton } from './placedOrder';
import { showsCodeRows } from './windowState';

/** Passes on the state of the seller's bank guarantee for an order, unless the user has been told of a failure. */
async function askGuarantee(orderNo: string, callback: (status: string) => void): Promise<void> {
  const operation = { ORDER_ACTION_API: 'CHECK_EPBG_STATUS' };
  const result = await askView('ORDERS_VIEW2', operation, { orderNo });
  if (!result) return;
  const status = String(result.epbg_status ?? '');
  if (isViewSuccess(result) && status !== 'epbgSystemFailure') callback(status);
  else showError('Something went wrong.');
}

const { getEBGStatus } = publishOperations({ getEBGStatus: askGuarantee });

/** Resolves without a state if the user has been told of a failure. */
const guaranteeOf = (orderNo: string) =>
  new Promise<string | undefined>((resolve) => {
    const asking: unknown = getEBGStatus(orderNo, resolve);
    // An operation of a script may return nothing.
    if (asking instanceof Promise) asking.then(() => resolve(undefined));
  });

type OpenWindow = (
  taxes: unknown,
  paymentEnabled: boolean,
  ebgStatus: string,
  otp_reference: string,
) => Promise<void>;

/**
 * Finds out what the order of a button needs before it can be accepted, and opens the window for that. If the user has
 * gone on to something else by then, no window opens.
 */
async function prepareAcceptance(
  button: HTMLElement,
  widgetId: string,
  isStillWanted: () => boolean | Promise<boolean>,
  open: OpenWindow,
): Promise<void> {
  const order = orderOfButton(button);
  const ebgStatus = await guaranteeOf(order.orderNo);
  if (ebgStatus === undefined) return;
  const taxes = await askTaxes(order.orderNo);
  if (!taxes || !(await isStillWanted())) return;
  const paymentEnabled = vq.zav.paymentEnabled === true;
  const otp_reference = showsCodeRows({ ...order, ebgStatus, paymentEnabled })
    ? await requestFirstCode(order.orderNo, 'acceptOrderGenerate', widgetId)
    : '';
  if (otp_reference === undefined || !(await isStillWanted())) return;
  await open(taxes, paymentEnabled, ebgStatus, otp_reference);
}

/** Loads an order, and lets the seller accept it. A window that is open for it is replaced. */
async function loadAcceptance(
  widgetId: string,
  contractNumber: string,
  isStillWanted: () => boolean | Promise<boolean> = noteScreen(),
): Promise<void> {
  const order = await loadOrder(contractNumber);
  if (!order) return;
  const button = buttonOfOrder(order);
  await prepareAcceptance(button, widgetId, isStillWanted, (taxes, paymentEnabled, ...state) =>
    doOrderAcceptance(button, taxes, paymentEnabled, widgetId, ...state),
  );
}

async function requestGuarantee(step: OrderStep): Promise<void> {
  const { orderNo, widgetId } = step;
  const operation = { ORDER_ACTION_API: 'REQUEST_EPBG' };
  const reload = () => refreshList(widgetId);
  const result = await changeInView('ORDERS_VIEW2', operation, { orderNo }, reload);
  if (!result) return;
  if (!isViewSuccess(result)) {
    // The window would still offer what a colleague may have requested already.
    closeDialog(step);
    showFailure(result, 'Something went wrong.', reload);
    return;
  }
  await showAcceptOrderPopUp(widgetId, orderNo, () => isWanted(step));
  // If the new window has failed to open, the old one would still offer what has been done.
  closeDialog(step);
}

const { showAcceptOrderPopUp } = publishOperations({
  showAcceptOrderPopUp: (...order: Parameters<typeof loadAcceptance>): Promise<unknown> =>
    runOnce(`showAcceptOrderPopUp ${order[1]}`, () => loadAcceptance(...order)),
  ProceedRequestEBG: (step: OrderStep): Promise<unknown> =>
    runOnce(`ProceedRequestEBG ${step.orderNo}`, () => requestGuarantee(step)),
});

/** Lets the seller accept the order whose button was tapped. */
export const acceptOrder = (button: HTMLElement, widgetId: string): Promise<void> =>
  prepareAcceptance(
    button,
    widgetId,
    () => button.isConnected,
    (...state) => doOrderAcceptane(button, ...state),
  );
