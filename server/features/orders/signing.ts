/*
 * Shows a seller the form for signing a contract and books the answer. The signing page takes the
 * contract number from the posted JSON and hands it on in a hidden field, and the pressed button
 * adds the result. The second page then accepts the order or refuses, and its script stores the
 * outcome under "conesignresp" in either case.
 */
import { forOwnPages, forSignedOn, proofField } from '../../core/sessions/signedOn';
import { data, html, page, signOnFirst } from '../../core/transport/page';
import { backToOrders, windowField } from './backToOrders';
import { refused } from './records/outcome';
import { sendOnce } from './sendOnce';
import { asSellerOf } from './state';

function contractNumberOf(jsonData = ''): string | undefined {
  try {
    // The default "" and other malformed JSON throw here, as does a missing payload. A number
    // becomes a string, while null gives undefined.
    return JSON.parse(jsonData).payload.contract_number?.toString();
  } catch {
    return undefined;
  }
}

/** The page that replaces the signing service. */
export const signingPage = forSignedOn((request, context, session) => {
  const orderNo = contractNumberOf(request.fields.json_data);
  if (!orderNo) return page('No contract to sign', backToOrders(request), 400);
  return page(
    'Sign the contract',
    html`<p>Contract ${orderNo}</p>
<form method="post" action="/esign/result">
${proofField(session, context)}
${windowField(request)}
<input type="hidden" name="contract_number" value="${orderNo}">
<button name="result" value="SUCCESS">Sign</button>
<button name="result" value="Fail" class="second">Refuse</button>
</form>
${sendOnce}
${backToOrders(request)}`,
  );
}, signOnFirst);

/** Accepts a signed order, and leaves the result in session storage for the app. */
export const signingResult = forOwnPages((request, context) => {
  const { contract_number: orderNo = '', result } = request.fields;
  // Only the exact word SUCCESS reaches the order. Any other result, even a missing one, leaves it
  // unchanged.
  const { responseCode: status, message: reason } =
    result === 'SUCCESS'
      ? asSellerOf(context, orderNo, (orders) => orders.accept(orderNo))
      : refused('Contract not signed.');
  const message = status === 'SUCCESS' ? 'Contract signed.' : reason;
  return page(
    message,
    html`<p>Contract ${orderNo}</p>
<script>
sessionStorage.setItem('conesignresp', JSON.stringify(${data({ status, message, orderNo })}));
</script>
${backToOrders(request)}`,
  );
}, signOnFirst);
