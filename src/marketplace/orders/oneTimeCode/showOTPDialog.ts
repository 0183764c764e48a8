import { OrderDialog } from '../dialog/orderDialog';
import '../../common/styles/screenParts';
import { CodeEntry, type CodePurpose } from './codeEntry';
import { codeRows } from './codeRows';
import './otp_validatation.vqtpl';

interface Confirmation extends Omit<CodePurpose, 'onValid'> {
  orderNo: string;
  /** The list that reloads when the order has changed. */
  widgetId: string;
  title: string;
  /** The reference of the code that has been sent. */
  otp_reference: string;
  onValid(dialog: OrderDialog): Promise<unknown>;
}

/** Opens a window with only the field for a one-time code. */
export async function showOTPDialog(confirmation: Confirmation): Promise<OrderDialog> {
  const { orderNo, widgetId, title, otp_reference, onValid, ...purpose } = confirmation;
  const file = 'otp_validatation.vqtpl';
  const data = codeRows('otp', otp_reference);
  const dialog = await OrderDialog.open({ orderNo, widgetId, title, file, data });
  const code = new CodeEntry(dialog, { ...purpose, onValid: () => onValid(dialog) });
  dialog.onTap('[data-btn-id="otp_dialog_eVerify"]', () => code.proceedOTPVerification());
  return dialog;
}
