import type { RequestParams } from '#core/server/requestConfig';
import { isSuccess } from '../../common/requests/responseCode';
import { sendRequest } from '../../common/requests/sendRequest';
import { showError } from '../../common/screens/dialogBox';
import { type OrderResult, readViewAnswer } from '../../orders/requests/answers';
import { type OrderView, viewRequest } from '../../orders/requests/envelopes';
import { showFailure } from '../../orders/requests/showFailure';
import { tryAgain } from '../errors';

/**
 * Requests a step towards an invoice. Resolves with the result if that has succeeded. Otherwise the user has been
 * told why not.
 */
export async function askInvoicing(
  view: OrderView,
  LOG_API: string,
  fields: RequestParams,
): Promise<OrderResult | undefined> {
  const request = viewRequest(view, { LOG_API, ...fields });
  const answer = await sendRequest(request, () => showError(tryAgain));
  if (answer === undefined) return undefined;
  const result = readViewAnswer(answer);
  if (isSuccess(result)) return result;
  // Some refusals have their reason beside the records, and others in the first record.
  const { message } = answer as OrderResult;
  showFailure({ message: message || result.message }, tryAgain);
  return undefined;
}
