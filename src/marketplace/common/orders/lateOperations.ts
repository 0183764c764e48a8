import { loadLater } from '#kit/document/page/lateLibraries';
import { publishLater } from '../publishOperations';

/** The steps of accepting, declining and cancelling an order. */
const decisions = `ProceedAcceptence ProceedRequestEBG acceptOrderSuccessHandler doOrderAcceptance doOrderAcceptane
  getEBGStatus proceedOTPVerification proceedToeSign processOrder processOrderCancellationRequest rejectionReasonHandler resendOTP
  showAcceptOrderPopUp showOTPDialog showOrderAcceptance showToastOnHybrid showeSignResponse`;

// Only scripts of the server call these from other screens.
publishLater(
  ['createInvoiceSuccessHandler'],
  () => import('../../orders/invoice/preview/invoiceResult'),
);
publishLater(decisions.split(/\s+/), () => import('../../orders/decisions'));

// This one returns its result at once, so its code has to be there before a script needs it.
loadLater(() => import('../../orders/acceptance/askTaxes'));
