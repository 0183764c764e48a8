import { getESignText } from '../../common/orders/orderState';
import { isPhone } from '../../common/screens/isPhone';
import { zav } from '../../common/zav';
import { OrderDialog } from '../dialog/orderDialog';
import { refreshList } from '../dialog/refreshList';
import { CodeEntry } from '../oneTimeCode/codeEntry';
import { rememberPayment, whenBack } from '../payment/comingBack';
import { payCharge } from '../payment/payCharge';
import { showToastOnHybrid } from '../payment/showToastOnHybrid';
import { isSigningOn, proceedToeSign } from '../signing/proceedToeSign';
import { type Acceptable, acceptanceData } from './acceptanceData';
import { BillingChoice } from './billingChoice';
import { cancelPayment } from './cancelPayment';
import { processOrder } from './processOrder';
import { footerOf } from './windowState';
import '../../common/styles/screenParts';
import './acceptance.css';
import './order_acceptance.vqtpl';

interface Acceptance extends Acceptable {
  /** The list that reloads when the order has changed. */
  widgetId: string;
  /** Requests a bank guarantee, after which the window opens anew. */
  requestGuarantee(dialog: OrderDialog): Promise<unknown>;
  /** Asks the server whether the charge is still to be paid. */
  isChargeDue(dialog: OrderDialog): Promise<boolean>;
}

/** While the order waits for the payment or the guarantee, the amounts show from the start. */
function showAwaitedCharge({ frame }: OrderDialog, status: string): void {
  const isGuaranteed = status === 'waitingforepbgconfirmation';
  if (!isGuaranteed && status !== 'waitingforpaymentconfirmation') return;
  frame.find('.breakupTable').prop('hidden', false);
  frame.find('.hideForEpbgConfirmation').prop('hidden', isGuaranteed);
  frame.find('.showForEpbgConfirmation, .showOnAddressSelection').prop('hidden', !isGuaranteed);
}

/** Opens the window in which a seller accepts an order. What it offers depends on the order's state. */
export async function doOrderAcceptance(acceptance: Acceptance): Promise<void> {
  const { order, state, widgetId, requestGuarantee, isChargeDue } = acceptance;
  const { orderNo, wfStage, wfStatus, paymentId } = order;
  const dialog = await OrderDialog.open({
    orderNo,
    widgetId,
    title: 'Accept Order',
    file: isPhone() ? 'order_acceptance_mobile.vqtpl' : 'order_acceptance.vqtpl',
    data: acceptanceData(acceptance),
    footerId: getESignText(wfStage, wfStatus, paymentId),
  });
  showAwaitedCharge(dialog, wfStatus.toLowerCase());

  const { label, step } = footerOf(state, isSigningOn());
  const setPayable = (isPayable: boolean) => dialog.setFooter(label, isPayable);
  const choice = new BillingChoice(dialog, setPayable);
  const code = new CodeEntry(dialog, {
    generate: 'acceptOrderGenerate',
    validate: 'acceptOrderValidate',
    expired: 'OTP is expired.Please generate new OTP to accept the order.',
    onValid: () => processOrder('ACCEPT_ORDER', dialog),
  });
  async function pay(): Promise<void> {
    const { bill } = choice;
    if (!bill || !(await isChargeDue(dialog))) return;
    zav.proceedToEsign = true;
    dialog.close();
    const reload = () => refreshList(widgetId);
    const window = payCharge({ contractNumber: orderNo, ...bill }, showToastOnHybrid, reload);
    if (window) rememberPayment(window);
    else whenBack(reload);
  }

  /** The step of each control, by its `data-btn-id`. */
  const steps: Record<string, (control: HTMLElement) => Promise<unknown>> = {
    proceedToPayment: pay,
    proceedToEsign: () => (isSigningOn() ? proceedToeSign(dialog) : code.proceedOTPVerification()),
    proceedToCancelTran: (button) => cancelPayment(dialog, button),
    accept_dialog_eVerify: () => code.proceedOTPVerification(),
    requestEBG: () => requestGuarantee(dialog),
  };
  dialog.onTap('[data-btn-id]', async (control) => steps[control.dataset.btnId ?? '']?.(control));
  dialog.onTap(dialog.footer, async (control) => step && steps[step]?.(control));
  dialog.setFooter(label, step !== undefined && step !== 'proceedToPayment');
  dialog.footer.filter('[data-item-id="dialogWindowproceed_to_e-Sign"]').attr('mode', 'accept');
}

// The marketplace's scripts call this for the contract's button. There is nothing to do.
Object.assign(globalThis, { addClassBtn() {} });
