import { needs } from '#core/needs';
import { encode } from '#core/values/encoding';
import type { BrowserWindow } from '#device/container/container';
import { postFields } from '#device/facades/browser/postFields';
import { keptInPage } from '#device/facades/browser/windowPoll';
import { readable } from '../../common/values/addressTexts';
import { awaitResult } from './pageResult';

export interface PaymentResult {
  /** Names the kind of the banner, such as "success". */
  alertClass?: string | null;
  paymentMessage?: string | null;
  paymentStatus?: string;
  contractNumber?: string;
}

/** Returns the kind of the banner, also for a result that names none. */
export const bannerKind = ({ alertClass, paymentStatus }: PaymentResult): string =>
  readable(alertClass) || (paymentStatus === 'Fail' ? 'danger' : 'success');

export interface Charge {
  contractNumber: string;
  /** Is written with two decimals, such as "59.00". */
  amount: string;
  /** Only a browser sends it. */
  billingAddress?: object;
}

/**
 * Opens the marketplace's page for paying a charge. On the phone the result comes back when the user
 * has paid or given up there, in the window that this returns. If none comes, `miss` is called. A browser
 * leaves the app.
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
  if (window) awaitResult(window, [server], expression, showResult, miss);
  return window;
}
