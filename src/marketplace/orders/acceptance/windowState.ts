import {
  isPaymentPending,
  isProceedToPayment,
  pendingEBGConfirmation,
} from '../../common/orders/orderState';
import type { PlacedOrder } from './placedOrder';

/** The values that decide what the window for accepting an order offers. */
export interface AcceptanceState extends Pick<PlacedOrder, 'wfStage' | 'wfStatus'> {
  /** True if sellers pay a charge at all. */
  paymentEnabled: boolean;
  /** The state of the seller's bank guarantee for this order. */
  ebgStatus: string;
}

/** In these states the guarantee is enough for accepting a contract. */
const sufficient = ['acceptOrderWithInEpbg', 'epbgExausted'];

export function showsCodeRows(state: AcceptanceState): boolean {
  const { paymentEnabled, ebgStatus, wfStage, wfStatus } = state;
  if (!paymentEnabled) return true;
  if (pendingEBGConfirmation(wfStage, wfStatus)) return sufficient.includes(ebgStatus);
  return !isProceedToPayment(wfStage, wfStatus) && !isPaymentPending(wfStage, wfStatus);
}

const showsAddressChoice = ({ paymentEnabled, wfStage, wfStatus }: AcceptanceState) =>
  paymentEnabled && isProceedToPayment(wfStage, wfStatus);

/** The button below the window. It runs the same step as the control with its name. */
export interface Footer {
  /** The key of the label, or the label itself. */
  label: string;
  /** Without a step the button stays disabled. */
  step?: 'proceedToPayment' | 'proceedToEsign' | 'accept_dialog_eVerify';
}

export function footerOf(state: AcceptanceState, isSigningOn: boolean): Footer {
  if (showsAddressChoice(state)) {
    return { label: 'proceed_to_payment_btn', step: 'proceedToPayment' };
  }
  if (!showsCodeRows(state)) return { label: 'proceed_to_e-Sign' };
  return isSigningOn
    ? { label: 'proceed_to_e-Sign', step: 'proceedToEsign' }
    : { label: 'Verify', step: 'accept_dialog_eVerify' };
}
