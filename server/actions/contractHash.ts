import type { Marketplace } from '../marketplace';
import type { Fields } from '../request';

/** What the signing service needs to know of a contract. */
export function contractHash({ contractNumber = '' }: Fields, { orders }: Marketplace) {
  const order = orders.find(contractNumber);
  // The app shows the text that has this key.
  if (!order) return { status: 'fail', message: 'NO_AVAIL_ORDERS' };
  const payload = { aadhaar_number: '999999999999', contract_number: order.contract_number };
  return { status: 'success', message: '', json_data: { payload } };
}
