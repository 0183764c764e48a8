/*
 * Handles a payment in two pages: a form with the buttons Pay and Refuse, and a page with the
 * result. The contract number and the amount pass from the first to the second in hidden fields.
 * Paying and refusing both yield a code and a message, from which the second page is built.
 */
import { forOwnPages, forSignedOn, proofField } from '../../core/sessions/signedOn';
import { data, html, page, signOnFirst } from '../../core/transport/page';
import { backToOrders, windowField } from './backToOrders';
import { refused } from './records/outcome';
import { sendOnce } from './sendOnce';
import { asSellerOf } from './state';

export const paymentPage = forSignedOn((request, context, session) => {
  const { contract_number = '', amount = '' } = request.fields;
  return page(
    'Payment',
    html`<p>Order ${contract_number}, amount ${amount}</p>
<form method="post" action="/fulfilment/paymentResult">
${proofField(session, context)}
${windowField(request)}
<input type="hidden" name="contract_number" value="${contract_number}">
<input type="hidden" name="amount" value="${amount}">
<button name="result" value="SUCCESS">Pay</button>
<button name="result" value="Fail" class="second">Refuse</button>
</form>
${sendOnce}`,
  );
}, signOnFirst);

/** The app reads the result from this page. */
export const paymentResult = forOwnPages((request, context) => {
  // The result has no default, so a request without it is handled like a refusal, and no payment
  // is tried.
  const { contract_number = '', amount = '', result } = request.fields;
  const { responseCode, message: reason } =
    result === 'SUCCESS'
      ? asSellerOf(context, contract_number, (orders) => orders.pay(contract_number, amount))
      : refused(`Payment refused for order ${contract_number}`);
  // The order's own refusal to be paid ends here too. It then shows the reason that pay returned.
  const isPaid = responseCode === 'SUCCESS';
  const message = isPaid ? 'Payment received' : reason;
  const response = {
    alertClass: isPaid ? 'success' : 'danger',
    // The app adds this to an address without encoding it.
    paymentMessage: encodeURIComponent(message),
    paymentStatus: isPaid ? 'SUCCESS' : 'Fail',
    contractNumber: contract_number,
  };
  // The response is JSON text inside the object, and holds a list with one entry, so its reader
  // has to parse it once more.
  return page(
    message,
    html`<p>Order ${contract_number}</p>
<script>var obj = ${data({ response: JSON.stringify([response]) })};</script>
${backToOrders(request)}`,
  );
}, signOnFirst);
