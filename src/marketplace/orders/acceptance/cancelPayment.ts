import { htmlEncode } from '#core/values/texts';
import { showDialogBox, showError } from '../../common/screens/dialogBox';
import { closeDialog, type OrderStep } from '../dialog/orderStep';
import { refreshList } from '../dialog/refreshList';
import { isViewSuccess } from '../requests/answers';
import { changeInView } from '../requests/requests';

/**
 * Cancels a payment that the bank has not confirmed, so that the seller can pay again. The window also closes if the
 * answer is lost, because the list below it shows whether the payment still stands.
 */
export async function cancelPayment(step: OrderStep, button: HTMLElement): Promise<void> {
  const operation = { PAYMENT_API: 'CANCEL_ORDER_PAYMENT' };
  const fields = { contract_number: step.orderNo };
  const reload = () => refreshList(step.widgetId);
  const result = await changeInView('ORDERS_VIEW2', operation, fields, reload);
  if (!result) {
    closeDialog(step);
    return;
  }
  const reference = htmlEncode(button.getAttribute('bank_transaction_id'));
  if (isViewSuccess(result)) {
    closeDialog(step);
    showDialogBox(
      'SUCCESS',
      'Success',
      `The payment transaction with Reference ${reference} has been cancelled successfully. You can retry the Payment`,
      reload,
    );
  } else {
    showError(
      `Request for payment transaction cancellation with Reference ${reference} is failed due to ${result.message ?? ''}`,
    );
    reload();
  }
}
