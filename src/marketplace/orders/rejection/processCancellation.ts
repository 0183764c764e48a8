import { publishOperations } from '../../common/publishOperations';
import { isSuccess } from '../../common/requests/responseCode';
import { runOnce } from '../../common/requests/runOnce';
import { showDialogBox } from '../../common/screens/dialogBox';
import { refreshList } from '../dialog/refreshList';
import { changeInView } from '../requests/requests';
import { showFailure } from '../requests/showFailure';

/**
 * Sends the seller's answer to a buyer who wants to cancel an order. The code for it serves only once, so its window
 * closes in any case. If the answer is lost, the list shows the result.
 */
async function send(
  orderNo: string,
  widgetId: string,
  user_response: string,
  closeWindow = () => {},
): Promise<void> {
  const ORDER_ACTION_API = 'ORDER_CANCELLATION_SELLER_RESPONSE';
  const fields = { orderNo, user_response };
  const reload = () => refreshList(widgetId);
  const result = await changeInView('ORDER_SUM_FULL_VIEW', { ORDER_ACTION_API }, fields, reload);
  closeWindow();
  if (!result) return;
  if (isSuccess(result)) showDialogBox('SUCCESS', 'Success', result.message, reload);
  else showFailure(result, 'Something went wrong.', reload);
}

export const { processOrderCancellationRequest } = publishOperations({
  processOrderCancellationRequest: (...answer: Parameters<typeof send>): Promise<unknown> =>
    runOnce(`processOrderCancellationRequest ${answer[0]}`, () => send(...answer)),
});
