import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { showSuccessMessage } from '../../common/screens/banner';
import { getGlobal, removeGlobal } from '../../common/session/sessionValues';
import { readable } from '../../common/values/addressTexts';
import { zav } from '../../common/zav';

declare global {
  interface Zav {
    /** True if the contract can be signed after the payment. */
    proceedToEsign?: boolean;
  }
}

/** The order whose payment has ended, until the list has drawn it. */
let paidOrderNo: unknown;

function show(message: string, kind: string): void {
  vq.zav.paymentRedirected = true;
  showSuccessMessage(message, kind);
}

/** Shows the result that the pages for paying and signing have added to the address, but only once. */
export function paymentRedirectHandler(): void {
  const { message, status, proceedToEsign } = vq.HashManager?.getHashData() ?? {};
  if (message !== undefined && getGlobal('displayPaymentToast') === 'true') {
    removeGlobal('displayPaymentToast');
    removeGlobal('serviceRendered');
    paidOrderNo = vq.zav.orderPaymentContractNumber;
    show(readable(message), readable(status));
  }
  if (proceedToEsign && zav.proceedToEsign) {
    zav.proceedToEsign = false;
    show(readable(message), readable(status) === 'success' ? 'success' : 'danger');
  }
}

/** Brings the paid order back into sight, since the seller can accept it now. The list has opened anew for the result. */
export function returnToPaidOrder(list: HTMLElement): void {
  const link = $(list)
    .find('.order-summary-lnk')
    .filter((_, { dataset }) => dataset.orderNo === paidOrderNo);
  paidOrderNo = undefined;
  link.closest('.zav-order')[0]?.scrollIntoView({ block: 'center' });
}
