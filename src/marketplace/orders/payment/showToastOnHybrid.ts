import { options } from '#core/options';
import { vq } from '#core/root';
import { currentOrdersApp } from '../../common/lists/offeringType';
import { usualText } from '../../common/screens/banner';
import { setGlobal } from '../../common/session/sessionValues';
import { addressText } from '../../common/values/addressTexts';
import { returnToList } from '../list/listFilters';
import { bannerKind, type PaymentResult } from './payCharge';

/** Brings the user back to the list, which loads anew and tells how the payment has ended. */
export function showToastOnHybrid(result: PaymentResult): void {
  vq.zav.orderPaymentStatus = result.paymentStatus;
  vq.zav.orderPaymentContractNumber = result.contractNumber;
  setGlobal('displayPaymentToast', 'true');
  returnToList(currentOrdersApp());
  // The list may be open already, and the last payment may have ended alike.
  options.workspace.forceReloadWorkspace = true;
  const kind = bannerKind(result);
  // A pair without a value would leave that of the last payment in force.
  vq.HashManager?.setHash({
    WORKSPACE_ID: 'ORDERS_WS',
    message: addressText(result.paymentMessage || usualText(kind)),
    status: addressText(kind),
  });
}
