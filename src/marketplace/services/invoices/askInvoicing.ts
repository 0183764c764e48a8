import type { RequestParams } from '#core/server/requestConfig';
import { isSuccess } from '../../common/requests/responseCode';
import { sendChange, sendRequest } from '../../common/requests/sendRequest';
import { showError } from '../../common/screens/dialogBox';
import { type OrderResult, readViewAnswer } from '../../orders/requests/answers';
import { type OrderView, orderViewRequest } from '../../orders/requests/envelopes';
import { showFailure } from '../../orders/requests/showFailure';
import { tryAgain } from '../errors';

/** Returns a result that is a success. Otherwise the user is told the reason, and `reload` shows how things stand. */
function goodResult(result: OrderResult, reload?: () => void): OrderResult | undefined {
  if (isSuccess(result)) return result;
  showFailure(result, tryAgain, reload);
  return undefined;
}

/** Some refusals have their reason beside the records, and others in the first record. */
function readResult(answer: unknown): OrderResult {
  const result = readViewAnswer(answer);
  return { ...result, message: (answer as OrderResult).message || result.message };
}

/**
 * Requests a step towards an invoice. Resolves with the result if that has succeeded. Otherwise the user has been
 * told why not. After a refusal `reload` runs, since a colleague may have taken the step already.
 */
export async function askInvoicing(
  view: OrderView,
  LOG_API: string,
  fields: RequestParams,
  reload?: () => void,
): Promise<OrderResult | undefined> {
  const request = orderViewRequest(view, { LOG_API }, fields);
  const answer = await sendRequest(request, () => showError(tryAgain));
  return answer === undefined ? undefined : goodResult(readResult(answer), reload);
}

/** Books an invoice. Resolves like `askInvoicing`. */
export async function bookInvoicing(
  view: OrderView,
  LOG_API: string,
  fields: RequestParams,
): Promise<OrderResult | undefined> {
  const result = await sendChange(orderViewRequest(view, { LOG_API }, fields), readResult);
  return result && goodResult(result);
}
