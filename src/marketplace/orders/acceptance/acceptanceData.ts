import { vq } from '#core/root';
import { userDetails } from '../../common/session/userDetails';
import { readable } from '../../common/values/addressTexts';
import { ownText } from '../../common/values/ownText';
import { billingAddresses } from '../invoice/billingAddresses';
import { codeRows } from '../oneTimeCode/codeRows';
import { firstBreakdown } from './chargeBreakdown';
import type { PlacedOrder } from './placedOrder';
import type { AcceptanceState } from './windowState';

/** The server's data about an order that a seller wants to accept. */
export interface Acceptable {
  order: PlacedOrder;
  state: AcceptanceState;
  /** Empty if the server sends no figures. */
  taxes: Record<string, unknown>;
  otp_reference: string;
}

/** Returns the reason for which the last payment for this order has failed, if it has. */
function failedPayment(orderNo: string) {
  if (vq.zav.orderPaymentContractNumber !== orderNo) return {};
  const { message } = vq.HashManager?.getHashData() ?? {};
  return {
    orderPaymentStatus: vq.zav.orderPaymentStatus,
    orderPaymentMessage: readable(message) || ownText('The last payment failed.'),
  };
}

/** Returns the data for the template of the acceptance. */
export const acceptanceData = ({ order, state, taxes, otp_reference }: Acceptable) => ({
  ...order,
  ...state,
  ...codeRows(otp_reference),
  ...failedPayment(order.orderNo),
  orgID: userDetails.getPrimaryOrgId(),
  paymentData: firstBreakdown(taxes, order),
  billingAddress: billingAddresses().map((completeAddress, index) => ({
    index,
    address: completeAddress.address,
    completeAddress,
  })),
});
