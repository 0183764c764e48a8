import { ajax } from '#core/server/ajax';
import type { RequestParams } from '#core/server/requestConfig';

/**
 * Resolves at each end of the request, without an answer when there was none for the app. The user
 * has then been told.
 */
export const sendRequest = (params: RequestParams) =>
  new Promise<unknown>((resolve) => {
    let received: unknown;
    ajax({
      params,
      success(answer) {
        received = answer;
      },
      complete: () => resolve(received),
    });
  });
