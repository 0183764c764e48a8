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
        received = answer;
      },
      complete: () => resolve(received),
    });
  });
