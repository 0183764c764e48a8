import { drawContent } from '../../common/screens/templateWindow';
import { cancellation } from '../oneTimeCode/codeEntry';
import { requestFirstCode } from '../oneTimeCode/codeRequests';
import { codeRows } from '../oneTimeCode/codeRows';
import { showOTPDialog } from '../oneTimeCode/showOTPDialog';
import '../../common/styles/screenParts';
import '../oneTimeCode/otp_validatation.vqtpl';

/**
 * Answers a buyer who wants to cancel an order. The seller taps Yes or No in the row, and confirms it with a one-time
 * code. Resolves when the window for the code has closed.
 */
export async function answerCancellation(button: HTMLElement, widgetId: string): Promise<void> {
  const { orderNo = '', orderCancellationResponse = '' } = button.dataset;
  const otp_reference = await requestFirstCode(orderNo, cancellation.generate, widgetId);
  if (otp_reference === undefined) return;
  const template = await drawContent('otp_validatation.vqtpl', {
    ...codeRows(otp_reference),
    orderNo,
    isAgreed: orderCancellationResponse === 'Y',
  });
  // If the user has left the list meanwhile, no window opens.
  if (!button.isConnected) return;
  await showOTPDialog({
    orderNo,
    widgetId,
    eventType: 'orderCancellation',
    user_response: orderCancellationResponse,
    refButton: button,
    template,
  });
}
