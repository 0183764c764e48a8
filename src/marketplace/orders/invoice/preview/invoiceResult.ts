import { bundleMarkup } from '#core/texts/bundleText';
import { htmlEncode } from '#core/values/texts';
import type { FormManager } from '#forms/manager/formManager';
import { publishOperations } from '../../../common/publishOperations';
import { isSuccess } from '../../../common/requests/responseCode';
import { showDialogBox, showError } from '../../../common/screens/dialogBox';
import { errorMessage } from '../../../common/session/errorMessage';
import type { OrderResult } from '../../requests/answers';
import { endInvoicing } from '../launch/invoiceTarget';
import { updateOrder } from '../launch/updateOrder';
import { forgetForm } from './previewWindow';

function successMessage({ editInvoice, zavInvoiceNo }: OrderResult): string {
  const text = (key: string) => bundleMarkup('fulfilment', key);
  if (editInvoice === 'Y') {
    return text('EDIT_SHIPMENT_SUCCESSS') || 'Shipment modified successfully.';
  }
  const label = text('SHIPMENT_SUCCESSS');
  return label ? label + htmlEncode(zavInvoiceNo) : 'Invoice created successfully.';
}

export const showRefusal = ({ errorCodes }: OrderResult): void =>
  showError(errorMessage(errorCodes));

/**
 * Shows the result of booking an invoice. After a success the order opens, unless the user has left the form for
 * another screen.
 */
function tellResult(result: OrderResult, form?: FormManager): void {
  forgetForm(form);
  const goOn = form?.whileAlive(updateOrder) ?? updateOrder;
  if (!isSuccess(result)) {
    showRefusal(result);
    return;
  }
  // After a late answer, the user may be at the next invoice.
  if (!form?.hasEnded) endInvoicing();
  showDialogBox('SUCCESS', 'Success', successMessage(result), goOn);
}

export const { createInvoiceSuccessHandler } = publishOperations({
  createInvoiceSuccessHandler: tellResult,
});
