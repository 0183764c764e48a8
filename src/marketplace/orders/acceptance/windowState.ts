import {
  isPaymentPending,
  isProceedToPayment,
  pendingEBGConfirmation,
} from '../../common/orders/orderState';
import type { PlacedOrder } from './placedOrder';

/** Decides what the window for accepting an order offers. */
export interface AcceptanceState extends Pick<PlacedOrder, 'wfStage' | 'wfStatus'> {
  /** Says whether sellers pay a charge at all. */
  paymentEnabled: boolean;
  /** Says how the seller's bank guarantee stands for this order. */
  ebgStatus: string;
}

/** Under these a contract can be accepted on the strength of the guarantee. */
const sufficient = ['acceptOrderWithInEpbg', 'epbgExausted'];

export function showsCodeRows(state: AcceptanceState): boolean {
  const { paymentEnabled, ebgStatus, wfStage, wfStatus } = state;
  if (!paymentEnabled) return true;
  if (pendingEBGConfirmation(wfStage, wfStatus)) return sufficient.includes(ebgStatus);
  return !isProceedToPayment(wfStage, wfStatus) && !isPaymentPending(wfStage, wfStatus);
}

const showsAddressChoice = ({ paymentEnabled, wfStage, wfStatus }: AcceptanceState) =>
  paymentEnabled && isProceedToPayment(wfStage, wfStatus);

/** Describes the button below the window. It does what the control of the same name does. */
export interface Footer {
  /** Is the key of the label, or the label itself. */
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
