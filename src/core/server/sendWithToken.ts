import { needs } from '../needs';
import { isEmpty } from '../values/kinds';
import { sessionInvalid } from './answerChecks';
import type { RequestParams } from './requestConfig';
import { type HeldRequest, sendWhenSealable } from './sendWhenSealable';

interface RefusableRequest extends HeldRequest {
  /** Takes the answer that the server would have given. */
  refuse(answer: object): void;
}

/**
 * Sends a request with these parameters. After a start without the server's preferences, the app
 * lacks the session's token, without which the server refuses the request. So it loads that first,
 * and sends nothing if its user has no session any more.
 */
export function sendWithToken(params: RequestParams, request: RefusableRequest): void {
  const { loadToken, systemPreferences } = needs;
  const name = systemPreferences.getCSRFKeyName();
  if (!loadToken || !Object.hasOwn(params, name) || !isEmpty(params[name])) {
    sendWhenSealable(request);
    return;
  }
  loadToken().then((token) => {
    if (token === undefined) {
      request.refuse(sessionInvalid);
      return;
    }
    params[name] = token;
    sendWhenSealable(request);
  }, request.fail);
}
