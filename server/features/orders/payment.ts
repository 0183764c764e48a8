import type { Marketplace } from '../../core/marketplace';
import type { Answer } from '../../core/transport/answer';
import { data, html, page } from '../../core/transport/page';
import type { SampleRequest } from '../../core/transport/request';
import { backToOrders } from './backToOrders';
import { refused } from './records/outcome';
import { ordersOf } from './state';

export function paymentPage({ fields }: SampleRequest): Answer {
  const { contract_number = '', amount = '' } = fields;
  return page(
    'Payment',
    html`<p>Order ${contract_number}, amount ${amount}</p>
<form method="post" action="/fulfilment/paymentResult">
<input type="hidden" name="contract_number" value="${contract_number}">
<input type="hidden" name="amount" value="${amount}">
<button name="result" value="SUCCESS">Pay</button>
<button name="result" value="Fail" class="second">Refuse</button>
</form>`,
  );
}

/** The app reads the result from this page. */
export function paymentResult({ fields }: SampleRequest, marketplace: Marketplace): Answer {
  const { contract_number = '', amount = '', result } = fields;
  const { responseCode, message: reason } =
    result === 'SUCCESS'
      ? ordersOf(marketplace).pay(contract_number, amount)
      : refused('Payment refused');
  const isPaid = responseCode === 'SUCCESS';
  const message = isPaid ? 'Payment received' : reason;
  const response = {
    alertClass: isPaid ? 'success' : 'danger',
    // The app adds this to an address without encoding it.
    paymentMessage: encodeURIComponent(message),
    paymentStatus: isPaid ? 'SUCCESS' : 'Fail',
    contractNumber: contract_number,
  };
  return page(
    message,
    html`<p>Order ${contract_number}</p>
<script>var obj = ${data({ response: JSON.stringify([response]) })};</script>
${backToOrders}`,
  );
}
