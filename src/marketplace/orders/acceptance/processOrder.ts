import { isSuccess } from '../../common/requests/responseCode';
import { showDialogBox } from '../../common/screens/dialogBox';
import type { OrderDialog } from '../dialog/orderDialog';
import { refreshList } from '../dialog/refreshList';
import type { OrderResult } from '../requests/answers';
import { changeOrder } from '../requests/requests';
import { showFailure } from '../requests/showFailure';

function acceptOrderSuccessHandler(result: OrderResult, reload: () => void): void {
  if (isSuccess(result)) {
    const message = result.message || 'Order modified successfully';
    showDialogBox('SUCCESS', 'Success Confirmation', message, reload);
  } else {
    const text = 'Error occured while processing Accept Order. Please contact support.';
    showFailure(result, text, reload);
  }
}

/**
 * Accepts or declines the order of a window, and closes the window. It stays open if the answer is lost, or if the
 * server refuses the seller's reason.
 */
export async function processOrder(
  action: 'ACCEPT_ORDER' | 'DECLINE_ORDER',
  dialog: OrderDialog,
  rejectedReason = '',
): Promise<void> {
  const { orderNo, widgetId } = dialog;
  const reload = () => refreshList(widgetId);
  const result = await changeOrder(action, { orderNo, rejectedReason }, reload);
  if (!result) return;
  if (isSuccess(result) || action === 'ACCEPT_ORDER') dialog.close();
  acceptOrderSuccessHandler(result, reload);
}
