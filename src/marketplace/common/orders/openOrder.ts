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

/** Makes the summary ask for the order that is open. A script of the server may have named another one. */
const askForOpenOrder = (): void =>
  addToRequests(summary.widgetId, () => ({ orderNo: getGlobal('orderNo') ?? '' }));

/** Opens an order's summary, by either of its numbers, if the user may see it. */
export async function openOrder(orderNo: string): Promise<void> {
  if (!(await isUserAllowed())) return;
  setGlobal('orderNo', orderNo);
  askForOpenOrder();
  // The summary may be on the screen already, with another order.
  options.workspace.forceReloadWorkspace = true;
  vq.launch?.(summary);
}

declare global {
  var launchOrderDetails: (link: HTMLElement) => void;
}

globalThis.launchOrderDetails = ({ dataset }) => {
  void openOrder(dataset.orderNo ?? '');
};
