import { isSuccess } from '../../common/requests/responseCode';
import { showDialogBox } from '../../common/screens/dialogBox';
import type { OrderDialog } from '../dialog/orderDialog';
import { refreshList } from '../dialog/refreshList';
import { requestFirstCode } from '../oneTimeCode/codeRequests';
import { showOTPDialog } from '../oneTimeCode/showOTPDialog';
import { changeInView } from '../requests/requests';
import { showFailure } from '../requests/showFailure';

/** The code serves only once, so the window closes in any case. If the answer is lost, the list shows the result. */
async function processOrderCancellationRequest(
  dialog: OrderDialog,
  user_response: string,
): Promise<void> {
  const { orderNo, widgetId } = dialog;
  const ORDER_ACTION_API = 'ORDER_CANCELLATION_SELLER_RESPONSE';
  const fields = { orderNo, user_response };
  const reload = () => refreshList(widgetId);
  const result = await changeInView('ORDER_SUM_FULL_VIEW', { ORDER_ACTION_API }, fields, reload);
  dialog.close();
  if (!result) return;
  if (isSuccess(result)) {
    showDialogBox('SUCCESS', 'Success', result.message, reload);
  } else {
    showFailure(result, 'Something went wrong.', reload);
  }
}

/**
 * Answers a buyer who wants to cancel an order. The seller taps Yes or No in the row, and confirms it with a one-time
 * code. Resolves when the window for the code has closed.
 */
export async function answerCancellation(button: HTMLElement, widgetId: string): Promise<void> {
  const { orderNo = '', orderCancellationResponse = '' } = button.dataset;
  const generate = 'cancelReuqestOrderGenerate';
  const otp_reference = await requestFirstCode(orderNo, generate, widgetId);
  // If the user has left the list meanwhile, no window opens.
  if (otp_reference === undefined || !button.isConnected) return;
  const dialog = await showOTPDialog({
    orderNo,
    widgetId,
    title: 'ORDER CANCELLATION CONFIRMATION',
    otp_reference,
    generate,
    validate: 'cancelReuqestOrderValidate',
    expired: 'OTP is expired.Please generate new OTP to process order cancellation request.',
    onValid: (opened) => processOrderCancellationRequest(opened, orderCancellationResponse),
  });
  await dialog.closed;
}
