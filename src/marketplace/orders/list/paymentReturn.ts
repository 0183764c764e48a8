import { vq } from '#core/root';
import { publishOperations } from '../../common/publishOperations';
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

function show(message: string, kind: string): void {
  vq.zav.paymentRedirected = true;
  showSuccessMessage(message, kind);
}

/** Shows the result that the pages for paying and signing have added to the address, but only once. */
function showResult(): void {
  const { message, status, proceedToEsign } = vq.HashManager?.getHashData() ?? {};
  if (message !== undefined && getGlobal('displayPaymentToast') === 'true') {
    removeGlobal('displayPaymentToast');
    removeGlobal('serviceRendered');
    show(readable(message), readable(status));
  }
  if (proceedToEsign && (zav.proceedToEsign || getGlobal('proceedToEsign') === 'true')) {
    zav.proceedToEsign = false;
    removeGlobal('proceedToEsign');
    show(readable(message), readable(status) === 'success' ? 'success' : 'danger');
  }
}

export const { paymentRedirectHandler } = publishOperations({ paymentRedirectHandler: showResult });
