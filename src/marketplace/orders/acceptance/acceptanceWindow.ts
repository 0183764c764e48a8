import { vq } from '#core/root';
import { noteScreen } from '#workspace/utilities/noteScreen';
import { currentOrdersApp } from '../../common/lists/offeringType';
import { getESignText } from '../../common/orders/orderState';
import { publishOperations } from '../../common/publishOperations';
import { isPhone } from '../../common/screens/isPhone';
import { drawContent } from '../../common/screens/templateWindow';
import { OrderDialog } from '../dialog/orderDialog';
import type { OrderStep } from '../dialog/orderStep';
import { listenToCode, verifyCode } from '../oneTimeCode/codeEntry';
import { readViewAnswer } from '../requests/answers';
import { isSigningOn } from '../signing/proceedToeSign';
import { acceptanceData } from './acceptanceData';
import { BillingChoice } from './billingChoice';
import { cancelPayment } from './cancelPayment';
import { orderOfButton, type PlacedOrder } from './placedOrder';
import { ProceedAcceptence } from './proceedAcceptence';
import { type AcceptanceState, footerOf } from './windowState';
import '../../common/styles/screenParts';
import './acceptance.css';
import './order_acceptance.vqtpl';

/** What opens the window for accepting or declining an order. The rest of the step is added then. */
interface Opening extends Omit<OrderStep, 'orderNo'> {
  template: HTMLElement | string;
  /** The button with the order's values. */
  elem: HTMLElement;
  /** By default there is no bank guarantee. */
  state?: AcceptanceState;
}

type OpenedStep = OrderStep & PlacedOrder & Opening & { acceptDialog: OrderDialog };

/** While the order waits for the payment or the guarantee, the amounts show from the start. */
function showAwaitedCharge({ frame }: OrderDialog, status: string): void {
  const isGuaranteed = status === 'waitingforepbgconfirmation';
  if (!isGuaranteed && status !== 'waitingforpaymentconfirmation') return;
  frame.find('.breakupTable').prop('hidden', false);
  frame.find('.hideForEpbgConfirmation').prop('hidden', isGuaranteed);
  frame.find('.showForEpbgConfirmation, .showOnAddressSelection').prop('hidden', !isGuaranteed);
}

/** What the window offers depends on the order's state. */
function offerAcceptance(step: OpenedStep): void {
  const { acceptDialog: dialog, wfStatus } = step;
  showAwaitedCharge(dialog, wfStatus.toLowerCase());
  const paymentEnabled = vq.zav.paymentEnabled === true;
  const footer = footerOf(step.state ?? { ...step, paymentEnabled, ebgStatus: '' }, isSigningOn());
  new BillingChoice(step, dialog, (isPayable) => dialog.setFooter(footer.label, isPayable));
  listenToCode(step, dialog);

  /** The step of each control, by its `data-btn-id`. */
  const steps: Record<string, (control: HTMLElement) => Promise<unknown>> = {
    proceedToPayment: () => ProceedAcceptence(step),
    proceedToEsign: () => ProceedAcceptence(step),
    proceedToCancelTran: (button) => cancelPayment(step, button),
    accept_dialog_eVerify: () => verifyCode(step, dialog),
    requestEBG: () => ProceedRequestEBG(step),
  };
  const run = async (control: HTMLElement, id = control.dataset.btnId ?? '') => {
    step.targetButton = id;
    await steps[id]?.(control);
  };
  dialog.onTap('[data-btn-id]', (control) => run(control));
  dialog.onTap(dialog.footer, async (control) => footer.step && run(control, footer.step));
  const isForPayment = footer.step === 'proceedToPayment';
  dialog.setFooter(footer.label, footer.step !== undefined && !isForPayment);
  // In any other state, the main button is the one beside the code or below the text about the guarantee.
  dialog.footer.toggleClass('portal_neg_btn', !isForPayment);
  dialog.footer.filter('[data-item-id="dialogWindowproceed_to_e-Sign"]').attr('mode', 'accept');
}

function offerDecline(step: OpenedStep): void {
  const { acceptDialog: dialog } = step;
  dialog.setFooter('decline_order', true);
  dialog.onTap(dialog.footer, () => ProceedAcceptence(step));
}

async function openWindow(opening: Opening): Promise<void> {
  const { template, elem, action } = opening;
  const order = orderOfButton(elem);
  const isDecline = action === 'DECLINE_ORDER';
  const acceptDialog = await OrderDialog.open({
    title: isDecline ? 'Decline Order' : 'Accept Order',
    template,
    footerId: isDecline
      ? 'proceed_to_e-Sign'
      : getESignText(order.wfStage, order.wfStatus, order.paymentId),
  });
  const step = Object.assign(opening, order, { acceptDialog });
  if (isDecline) offerDecline(step);
  else offerAcceptance(step);
}

export const { showOrderAcceptance } = publishOperations({ showOrderAcceptance: openWindow });

/** Draws the screen for accepting the order of a button, and opens it. */
async function drawAcceptance(
  elem: HTMLElement,
  taxAnswer: unknown,
  paymentEnabled: boolean,
  widgetId: string,
  ebgStatus: string,
  otp_reference = '',
): Promise<void> {
  const isStillHere = noteScreen();
  const order = orderOfButton(elem);
  const state = { ...order, paymentEnabled, ebgStatus };
  const taxes = readViewAnswer(taxAnswer);
  const template = await drawContent(
    isPhone() ? 'order_acceptance_mobile.vqtpl' : 'order_acceptance.vqtpl',
    acceptanceData({
      order,
      state,
      taxes: taxes.responseCode === 'FAIL' ? {} : taxes,
      otp_reference,
    }),
  );
  if (!isStillHere()) return;
  await showOrderAcceptance({ template, elem, action: 'ACCEPT_ORDER', widgetId, state });
}

export const { doOrderAcceptance, doOrderAcceptane } = publishOperations({
  doOrderAcceptance: drawAcceptance,
  /** The buttons of the list call this one. */
  doOrderAcceptane: (
    elem: HTMLElement,
    taxAnswer: unknown,
    paymentEnabled: boolean,
    ebgStatus: string,
    otp_reference?: string,
  ): Promise<void> =>
    doOrderAcceptance(
      elem,
      taxAnswer,
      paymentEnabled,
      currentOrdersApp(),
      ebgStatus,
      otp_reference,
    ),
});

// The marketplace's scripts call this for the contract's button. There is nothing to do.
publishOperations({ addClassBtn() {} });
