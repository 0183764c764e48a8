import { publishOperations } from '../../common/publishOperations';
import { runOnce } from '../../common/requests/runOnce';
import { showDialogBox, showError } from '../../common/screens/dialogBox';
import { processOrder } from '../acceptance/processOrder';
import type { OrderDialog } from '../dialog/orderDialog';
import { closeDialog, isWanted, type OrderStep } from '../dialog/orderStep';
import { processOrderCancellationRequest } from '../rejection/processCancellation';
import { isViewSuccess } from '../requests/answers';
import { showFailure } from '../requests/showFailure';
import { generateCode, referenceIn, validateCode } from './codeRequests';

/** What a code confirms. The server knows the actions by these names. */
const acceptance = {
  generate: 'acceptOrderGenerate',
  validate: 'acceptOrderValidate',
  expired: 'OTP is expired.Please generate new OTP to accept the order.',
};

export const cancellation = {
  generate: 'cancelReuqestOrderGenerate',
  validate: 'cancelReuqestOrderValidate',
  expired: 'OTP is expired.Please generate new OTP to process order cancellation request.',
};

const isCancellation = ({ eventType }: OrderStep): boolean => eventType === 'orderCancellation';

const purposeOf = (step: OrderStep) => (isCancellation(step) ? cancellation : acceptance);

const expiredCode = '150002';

/** The controls store the reference of the latest code. */
const referencesIn = (dialog?: OrderDialog) => dialog?.frame?.find('[otp_reference]');

const codeFieldIn = (dialog?: OrderDialog) => dialog?.frame?.find('.userOTP');

/** After a message about a wrong code, the user enters it again. */
const enterAgain = (dialog?: OrderDialog) => () => void codeFieldIn(dialog)?.trigger('focus');

const latestReference = (dialog: OrderDialog): string =>
  referencesIn(dialog)?.attr('otp_reference') ?? '';

/** Books what the code has confirmed. */
async function book(step: OrderStep): Promise<void> {
  const { orderNo, widgetId, user_response = '' } = step;
  const close = () => closeDialog(step);
  const isDone = isCancellation(step)
    ? await processOrderCancellationRequest(orderNo, widgetId, user_response, close)
    : await processOrder('ACCEPT_ORDER', orderNo, widgetId, '', close);
  // An operation of a script leaves this to the app.
  if (isDone !== false) close();
}

async function validate(step: OrderStep, reference: string, code: string): Promise<void> {
  const { validate: usualAction, expired } = purposeOf(step);
  const { orderNo, userAction: action = usualAction } = step;
  const result = await validateCode({ orderNo, action, reference }, code);
  if (!result || !(await isWanted(step))) return;
  if (isViewSuccess(result)) await book(step);
  else if (String(result.qev_response_code) === expiredCode) {
    showError(expired, () => closeDialog(step));
  } else {
    const dialog = step.otpDialog ?? step.acceptDialog;
    showError(result.message || 'Error while validating OTP', enterAgain(dialog));
  }
}

async function resend(step: OrderStep, reference: string): Promise<void> {
  const { orderNo, userAction: action = purposeOf(step).generate } = step;
  const result = await generateCode({ orderNo, action, reference }, true);
  // Over the window of another order, the result would seem to be about that one.
  if (!result || !(await isWanted(step))) return;
  if (!isViewSuccess(result)) {
    showFailure(result, 'Error while generating OTP');
    return;
  }
  const next = referenceIn(result);
  if (next) referencesIn(step.otpDialog ?? step.acceptDialog)?.attr('otp_reference', next);
  showDialogBox('SUCCESS', 'Success', result.message || 'OTP resent successfully');
}

const { proceedOTPVerification, resendOTP } = publishOperations({
  proceedOTPVerification: (...code: Parameters<typeof validate>): Promise<unknown> =>
    runOnce(`validate ${code[1]}`, () => validate(...code)),
  resendOTP: (...code: Parameters<typeof resend>): Promise<unknown> =>
    runOnce(`resend ${code[1]}`, () => resend(...code)),
});

/** Checks the code that the user has entered, and books what it confirms. */
export async function verifyCode(step: OrderStep, dialog: OrderDialog): Promise<void> {
  // Whoever copies the code from a message can't see a blank after it.
  const code = String(codeFieldIn(dialog)?.val() ?? '').trim();
  if (!code) {
    showError('Please enter OTP', enterAgain(dialog));
    return;
  }
  step.userAction = purposeOf(step).validate;
  await proceedOTPVerification(step, latestReference(dialog), code);
}

/** Adds the handlers for the rows in which a user enters a one-time code. */
export function listenToCode(step: OrderStep, dialog: OrderDialog): void {
  dialog.onTap('.accept_dialog_resend_OTP, .otp_dialog_resend_OTP', async () => {
    step.userAction = purposeOf(step).generate;
    await resendOTP(step, latestReference(dialog));
  });
  codeFieldIn(dialog)?.on('keydown', ({ key }) => {
    if (key === 'Enter') dialog.run(() => verifyCode(step, dialog));
  });
}
