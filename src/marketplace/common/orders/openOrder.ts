import { options } from '#core/options';
import { vq } from '#core/root';
import { addToRequests } from '../lists/requestFields';
import { getGlobal, setGlobal } from '../session/sessionValues';
import { isUserAllowed } from './userCheck';

const summary = {
  workspaceId: 'ORDER_SUMMARY',
  layoutId: 'ORDER_SUMMARY_SWS',
  widgetId: 'ORDER_SUM_FULL_APP',
};

/** Makes both widgets of the summary ask for the order that was opened last, also after a reload. */
export function askForOpenOrder(): void {
  for (const widgetId of [summary.widgetId, 'INVOICE_DETAILS_APP']) {
    addToRequests(widgetId, () => ({ orderNo: getGlobal('orderNo') ?? '' }));
  }
}

/**
 * Runs when the summary opens. The address names no order, so each step of the browser's history keeps its own, to which
 * the back key then returns.
 */
export function keepOrderOfStep(): void {
  const orderNo: string | undefined = history.state?.orderNo;
  if (orderNo) setGlobal('orderNo', orderNo);
  else history.replaceState({ ...history.state, orderNo: getGlobal('orderNo') }, '');
}

/** Opens an order's summary, by either of its numbers, if the user may see it. */
export async function openOrder(orderNo: string): Promise<void> {
  if (!(await isUserAllowed())) return;
  setGlobal('orderNo', orderNo);
  askForOpenOrder();
  // The summary may be on the screen already, with another order.
  options.workspace.forceReloadWorkspace = true;
  vq.launch?.(summary);
}

const launchOrderDetails = ({ dataset }: HTMLElement): void => {
  void openOrder(dataset.orderNo ?? '');
};

Object.assign(globalThis, { launchOrderDetails });
