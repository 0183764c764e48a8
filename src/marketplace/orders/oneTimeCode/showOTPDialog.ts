import { publishOperations } from '../../common/publishOperations';
import { OrderDialog } from '../dialog/orderDialog';
import type { OrderStep } from '../dialog/orderStep';
import { listenToCode, verifyCode } from './codeEntry';

interface Confirmation extends OrderStep {
  /** The drawn field for the code. */
  template: HTMLElement | string;
  /** The button that is locked until the window has closed. */
  refButton?: HTMLElement;
}

/** Opens the window for the code that confirms the answer to a cancellation. Resolves when it has closed. */
async function openWindow(step: Confirmation): Promise<void> {
  const { template, refButton } = step;
  const dialog = await OrderDialog.open({ title: 'ORDER CANCELLATION CONFIRMATION', template });
  Object.assign(step, { eventType: 'orderCancellation', otpDialog: dialog });
  listenToCode(step, dialog);
  dialog.onTap('[data-btn-id="otp_dialog_eVerify"]', () => verifyCode(step, dialog));
  await dialog.closed;
  refButton?.removeAttribute('disabled');
}

export const { showOTPDialog } = publishOperations({ showOTPDialog: openWindow });
