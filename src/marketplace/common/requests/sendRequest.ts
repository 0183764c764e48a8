import { ajax } from '#core/server/ajax';
import type { RequestParams } from '#core/server/requestConfig';
import { readMessage } from './readMessage';

/**
 * Always resolves when the request ends. Without an answer for the app, the user has already been told: of a lost
 * request by `tellLoss`, or else by the general error window.
 */
export const sendRequest = (params: RequestParams, tellLoss?: () => void) =>
  new Promise<unknown>((resolve) => {
    let received: unknown;
    ajax({
      params,
      ...(tellLoss && { invokeFailure: () => false, failure: tellLoss }),
      success(answer) {
        // For a missing result the server writes null, and the user hasn't been told of that.
        received = readMessage(answer ?? {});
      },
      complete: () => resolve(received),
    });
  });
