import { needs } from '../needs';
import { isEmpty } from '../values/kinds';
import type { RequestParams } from './requestConfig';
import { type HeldRequest, sendWhenSealable } from './sendWhenSealable';

/**
 * Sends a request with these parameters. After a start without the server's preferences, the app
 * lacks the session's token, without which the server refuses the request. So it loads that first.
 */
export function sendWithToken(params: RequestParams, request: HeldRequest): void {
  const { loadToken, systemPreferences } = needs;
  const name = systemPreferences.getCSRFKeyName();
  if (!loadToken || !Object.hasOwn(params, name) || !isEmpty(params[name])) {
    sendWhenSealable(request);
    return;
  }
  loadToken().then((token) => {
    params[name] = token;
    sendWhenSealable(request);
  }, request.fail);
}
