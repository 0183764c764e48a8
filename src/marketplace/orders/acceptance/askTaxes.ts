import type { RequestParams } from '#core/server/requestConfig';
import { publishOperations } from '../../common/publishOperations';
import { sendRequest } from '../../common/requests/sendRequest';
import { orderViewRequest } from '../requests/envelopes';

const { getPaymentApiParams } = publishOperations({
  getPaymentApiParams: (fields: RequestParams): RequestParams =>
    orderViewRequest('ORDERS_VIEW2', { PAYMENT_API: 'GET_TAX_PERCENTAGE' }, fields),
});

/**
 * Requests the charge on a contract and its taxes, which depend on the state in the billing address. Resolves without an
 * answer if the request has failed.
 */
export const askTaxes = (orderNo: string, state: unknown = ''): Promise<unknown> =>
  sendRequest(getPaymentApiParams({ orderNo, state }));
