import { needs } from '#core/needs';
import { beginChange } from '#core/server/openChanges';
import { encode } from '#core/values/encoding';
import type { BrowserWindow } from '#device/container/container';
import { postFields } from '#device/facades/browser/postFields';
import { keptInPage } from '#device/facades/browser/windowPoll';
import { readable } from '../../common/values/addressTexts';
import { awaitResult } from './pageResult';

export interface PaymentResult {
  /** The kind of the banner, such as "success". */
  alertClass?: string | null;
  paymentMessage?: string | null;
  paymentStatus?: string;
  contractNumber?: string;
}

/** Returns the kind of the banner, with a default for a result without one. */
export const bannerKind = ({ alertClass, paymentStatus }: PaymentResult): string =>
  readable(alertClass) || (paymentStatus === 'Fail' ? 'danger' : 'success');

export interface Charge {
  contractNumber: string;
  /** With two decimals, such as "59.00". */
  amount: string;
  /** Only a browser sends it. */
  billingAddress?: object;
}

/**
 * Opens the marketplace's page for paying a charge. On the phone it opens in a window, which this returns. The result
 * arrives when the user has paid or given up there, and without one `miss` is called. A browser leaves the app for
 * that page.
 */
export function payCharge(
  { contractNumber, amount, billingAddress }: Charge,
  showResult: (result: PaymentResult) => void,
  miss: () => void,
): BrowserWindow | undefined {
  const server = needs.domainUrl || document.baseURI;
  const fields = { contract_number: contractNumber, amount };
  const isSent = billingAddress && !needs.isHybrid;
  const window = postFields(
    new URL('paymentPage.jsp', server).href,
    isSent ? { ...fields, billingAddress: encode(billingAddress) } : fields,
    'PaymentForm',
  );
  const expression = keptInPage('paymentResponse', 'obj.response');
  if (!window) return undefined;
  const end = beginChange();
  // The orders load anew then, and show what has become of the payment.
  window.on('exit', () => document.addEventListener('ajaxComplete', end, { once: true }));
  awaitResult(window, [server], expression, showResult, miss);
  return window;
}
