import { ajax } from '#core/server/ajax';
import type { RequestParams } from '#core/server/requestConfig';

/**
 * Resolves at each end of the request, without an answer when there was none for the app. The user
 * has then been told: of a lost request by `tellLoss`, else by the general error window.
 */
export const sendRequest = (params: RequestParams, tellLoss?: () => void) =>
  new Promise<unknown>((resolve) => {
    let received: unknown;
    ajax({
      params,
      ...(tellLoss && { invokeFailure: () => false, failure: tellLoss }),
      success(answer) {
        // The server writes null for a result that it lacks, and nobody has told the user of that.
        received = answer ?? {};
      },
      complete: () => resolve(received),
    });
  });
