import { vq } from '#core/root';
import { showSuccessMessage } from '../../common/screens/banner';
import { getGlobal, removeGlobal } from '../../common/session/sessionValues';
import { readable } from '../../common/values/addressTexts';
import { zav } from '../../common/zav';

declare global {
  interface Zav {
    /** A contract may be signed after a payment. */
    proceedToEsign?: boolean;
  }
}

function show(message: string, kind: string): void {
  vq.zav.paymentRedirected = true;
  showSuccessMessage(message, kind);
}

/** The pages for paying and signing come back with their result in the address. It is shown once. */
export function paymentRedirectHandler(): void {
  const { message, status, proceedToEsign } = vq.HashManager?.getHashData() ?? {};
  if (message !== undefined && getGlobal('displayPaymentToast') === 'true') {
    removeGlobal('displayPaymentToast');
    removeGlobal('serviceRendered');
    show(readable(message), readable(status));
  }
  if (proceedToEsign && zav.proceedToEsign) {
    zav.proceedToEsign = false;
    show(readable(message), readable(status) === 'success' ? 'success' : 'danger');
  }
}
