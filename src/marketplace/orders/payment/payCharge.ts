import { needs } from '#core/needs';
import { encode } from '#core/values/encoding';
import type { BrowserWindow } from '#device/container/container';
import { postFields } from '#device/facades/browser/postFields';
import { keptInPage } from '#device/facades/browser/windowPoll';
import { awaitResult } from './pageResult';

export interface PaymentResult {
  /** Names the kind of the banner, such as "success". */
  alertClass?: string;
  paymentMessage?: string;
  paymentStatus?: string;
  contractNumber?: string;
}

export interface Charge {
  contractNumber: string;
  /** Is written with two decimals, such as "59.00". */
  amount: string;
  /** Only a browser sends it. */
  billingAddress?: object;
}

/**
 * Opens the marketplace's page for paying a charge. On the phone the result comes back when the user
 * has paid or given up there, in the window that this returns. A browser leaves the app.
 */
export function payCharge(
  { contractNumber, amount, billingAddress }: Charge,
  showResult: (result: PaymentResult) => void,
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
  if (window) awaitResult(window, [server], expression, showResult);
  return window;
}
