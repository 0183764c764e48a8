import { publishOperations } from '../../common/publishOperations';
import { isSuccess } from '../../common/requests/responseCode';
import { runOnce } from '../../common/requests/runOnce';
import { showDialogBox } from '../../common/screens/dialogBox';
import { refreshList } from '../dialog/refreshList';
import type { OrderResult } from '../requests/answers';
import { changeOrder } from '../requests/requests';
import { showFailure } from '../requests/showFailure';

type Action = 'ACCEPT_ORDER' | 'DECLINE_ORDER';

/** Tells the user how the server has taken an acceptance or a rejection. */
function tellResult(
  result: OrderResult,
  _action?: Action,
  _orderNo?: string,
  widgetId?: string,
): void {
  const reload = () => widgetId && refreshList(widgetId);
  if (isSuccess(result)) {
    const message = result.message || 'Order modified successfully';
    showDialogBox('SUCCESS', 'Success Confirmation', message, reload);
  } else {
    const text = 'Error occured while processing Accept Order. Please contact support.';
    showFailure(result, text, reload);
  }
}

const { acceptOrderSuccessHandler } = publishOperations({ acceptOrderSuccessHandler: tellResult });

/**
 * Accepts or declines an order. The window for that closes before the result shows. It stays open, and this resolves
 * with false, if the answer is lost or the server refuses the seller's reason.
 */
async function send(
  action: Action,
  orderNo: string,
  widgetId: string,
  rejectedReason = '',
  closeWindow = () => {},
): Promise<boolean> {
  const reload = () => refreshList(widgetId);
  const result = await changeOrder(action, { orderNo, rejectedReason }, reload);
  if (!result) return false;
  const isDone = isSuccess(result) || action === 'ACCEPT_ORDER';
  if (isDone) closeWindow();
  acceptOrderSuccessHandler(result, action, orderNo, widgetId);
  return isDone;
}

export const { processOrder } = publishOperations({
  processOrder: (...order: Parameters<typeof send>): Promise<boolean> =>
    runOnce(`processOrder ${order[1]}`, () => send(...order)),
});
