import type { Answer } from '../../core/transport/answer';
import { data, html, page } from '../../core/transport/page';
import type { SampleRequest } from '../../core/transport/request';
import { backToOrders } from './backToOrders';

function contractNumberOf(jsonData = ''): string | undefined {
  try {
    return JSON.parse(jsonData).payload.contract_number?.toString();
  } catch {
    return undefined;
  }
}

/** Stands in for the signing service, which leaves its result in session storage for the app. */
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
