import { askView } from '../requests/requests';

/** Requests the charge on a contract and its taxes, which depend on the state in the billing address. */
export const askTaxes = (orderNo: string, state: unknown = '') =>
  askView('ORDERS_VIEW2', { PAYMENT_API: 'GET_TAX_PERCENTAGE' }, { orderNo, state });
