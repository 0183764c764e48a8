/*
 * Shows a page for the contract named in the posted JSON, whose button stores a prepared success
 * in the browser; the server's orders are not touched here.
 */
import type { Answer } from '../answer';
import type { SampleRequest } from '../request';
import { backToOrders, data, html, page } from './page';

/**
 * Text that is no JSON, or has no payload, throws and ends in the catch; a payload without a
 * number gives undefined as well. A numeric value becomes a string.
 */
function contractNumberOf(jsonData = ''): string | undefined {
  try {
    return JSON.parse(jsonData).payload.contract_number?.toString();
  } catch {
    return undefined;
  }
}

/** The signing service. It leaves its result in the page's session storage, where the app looks. */
export function signingPage({ fields }: SampleRequest): Answer {
  const orderNo = contractNumberOf(fields.json_data);
  if (!orderNo) return page('No contract to sign', backToOrders, 400);
  const result = { status: 'SUCCESS', message: 'Contract signed.', orderNo };
  return page(
    'Sign the contract',
    html`<p>Contract ${orderNo}</p>
<button id="sign">Sign</button>
<p id="message" role="status"></p>
${backToOrders}
<script>
const button = document.getElementById('sign');
button.addEventListener('click', () => {
  const result = ${data(result)};
  sessionStorage.setItem('conesignresp', JSON.stringify(result));
  document.getElementById('message').textContent = result.message;
  button.disabled = true;
});
</script>`,
  );
}
