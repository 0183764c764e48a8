import { ajax } from '#core/server/ajax';
import { hearLoss, tellLostAnswer } from '#core/server/lostAnswer';
import { outcomeOf } from '#core/server/outcome';
import type { RequestConfig, RequestParams } from '#core/server/requestConfig';

const send = (config: Pick<RequestConfig, 'params' | 'invokeFailure' | 'isChange'>) =>
  new Promise<unknown>((resolve) => {
    let received: unknown;
    ajax({
      ...config,
      success(answer) {
        // For a missing result the server writes null, and the user hasn't been told of that.
        received = answer ?? {};
      },
      complete: () => resolve(received),
    });
  });

/**
 * Always resolves when the request ends. Without an answer for the app, the user has already been told: of a lost
 * request by `tellLoss`, or else by the general error window.
 */
export const sendRequest = (params: RequestParams, tellLoss?: () => void): Promise<unknown> =>
  send({
    params,
    invokeFailure:
      tellLoss &&
      (() => {
        tellLoss();
        return false;
      }),
  });

/** What the answer to a change says. */
interface ChangeResult {
  responseCode?: string;
  message?: unknown;
}

/**
 * Sends a request that books, sends or approves something. Resolves with the result only if that says whether the
 * server has done so. Otherwise the user has been told: of a lost answer with the advice to check first, for which
 * `reload` brings the screen up to date.
 */
export async function sendChange<Result extends ChangeResult>(
  params: RequestParams,
  read: (answer: unknown) => Result,
  reload?: () => void,
): Promise<Result | undefined> {
  const answer = await send({ params, invokeFailure: hearLoss(reload), isChange: true });
  if (answer === undefined) return undefined;
  const result = read(answer);
  const { responseCode: code, message: reason } = result;
  if (outcomeOf({ code, reason }) !== 'unknown') return result;
  tellLostAnswer(reload);
  return undefined;
}
