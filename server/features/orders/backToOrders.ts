import { html } from '../../core/transport/page';
import type { SampleRequest } from '../../core/transport/request';

/** On the phone, the app opens a window for these pages, and sends its form from this file of the package there. */
const firstInWindow = '/SendForm.html';

const isInWindow = ({ headers, fields }: SampleRequest) =>
  fields.isInWindow === 'true' || headers.referer?.endsWith(firstInWindow) === true;

/** Tells the next page whether it is in a window, too. */
export const windowField = (request: SampleRequest) =>
  html`<input type="hidden" name="isInWindow" value="${String(isInWindow(request))}">`;

/** Closes the window, behind which the app is still open. A page that has taken the app's place leads back there. */
export function backToOrders(request: SampleRequest) {
  const close = isInWindow(request)
    ? html` onclick="window.close(); return !window.closed"`
    : html``;
  return html`<p><a href="/VQHome.html#WORKSPACE_ID=ORDERS_WS"${close}>Back to the orders</a></p>`;
}
