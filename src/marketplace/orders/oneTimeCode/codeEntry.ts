import { showDialogBox, showError } from '../../common/screens/dialogBox';
import type { OrderDialog } from '../dialog/orderDialog';
import { isViewSuccess } from '../requests/answers';
import { showFailure } from '../requests/showFailure';
import { generateCode, referenceIn, validateCode } from './codeRequests';

/** The action that the user confirms with the code. */
export interface CodePurpose {
  generate: string;
  validate: string;
  expired: string;
  /** Books the confirmed action, and then closes the window. */
  onValid(): Promise<unknown>;
}

const expiredCode = '150002';

/** Adds the handlers for the rows in which a user enters a one-time code. */
export class CodeEntry {
  constructor(
    private readonly dialog: OrderDialog,
    private readonly purpose: CodePurpose,
  ) {
    dialog.onTap('.accept_dialog_resend_OTP, .otp_dialog_resend_OTP', () => this.resendOTP());
    this.input.on('keydown', ({ key }) => {
      if (key === 'Enter') dialog.run(() => this.proceedOTPVerification());
    });
  }

  async proceedOTPVerification(): Promise<void> {
    const { dialog, purpose } = this;
    const code = String(this.input.val() ?? '');
    if (!code.trim()) {
      showError('Please enter OTP');
      return;
    }
    const result = await validateCode(this.codeFor(purpose.validate), code);
    // A user who has closed the window meanwhile no longer wants the step.
    if (!result || !dialog.isOpen) return;
    if (isViewSuccess(result)) await purpose.onValid();
    else if (String(result.qev_response_code) === expiredCode) {
      showError(purpose.expired, () => dialog.close());
    } else showFailure(result, 'Error while validating OTP');
  }

  private async resendOTP(): Promise<void> {
    const result = await generateCode(this.codeFor(this.purpose.generate), true);
    if (!result) return;
    if (!isViewSuccess(result)) {
      showFailure(result, 'Error while generating OTP');
      return;
    }
    const reference = referenceIn(result);
    if (reference) this.references.attr('otp_reference', reference);
    showDialogBox('SUCCESS', 'Success', result.message || 'OTP resent successfully');
  }

  private get input(): JQuery {
    return this.dialog.frame.find('.userOTP');
  }

  /** The controls store the reference of the latest code. */
  private get references(): JQuery {
    return this.dialog.frame.find('[otp_reference]');
  }

  private codeFor(action: string) {
    const reference = this.references.attr('otp_reference') ?? '';
    return { orderNo: this.dialog.orderNo, action, reference };
  }
}
