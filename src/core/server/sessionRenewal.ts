import { LOGGER } from '../log/logger';
import { needs } from '../needs';
import { urlEncode } from '../values/encoding';
import { page } from './page';

/**
 * What the app finds when the server no longer takes its token: the user has signed on once more in another window, the
 * session has ended, or another user has signed on.
 */
export type Renewal = 'renewed' | 'ended' | 'otherUser';

/** The page's earlier tokens, one for each renewal. */
const formerTokens: string[] = [];
let renewing: Promise<boolean> | undefined;

const presentToken = () => String(needs.systemPreferences.getCSRFUniqueId() ?? '');

async function askForSession(): Promise<boolean> {
  if (!needs.renewSession || page.isLoggedOut || page.isTakenOver) return false;
  const former = presentToken();
  const renewal = await needs.renewSession().catch((error): Renewal => {
    LOGGER.error('The session could not be renewed', error);
    return 'ended';
  });
  if (renewal === 'otherUser') page.isTakenOver = true;
  if (renewal !== 'renewed') return false;
  formerTokens.push(former);
  page.isCutOff = false;
  return true;
}

/**
 * Call this before a request takes the session's token, and the returned function once the server has refused it. With
 * true, the request may go out once more, with the present token. Requests that are refused together share one renewal.
 */
export function noteSession(): () => Promise<boolean> {
  const renewals = formerTokens.length;
  return async () => {
    if (renewals < formerTokens.length) return true;
    renewing ??= askForSession().finally(() => {
      renewing = undefined;
    });
    return renewing;
  };
}

/** Sends a request, and once more if it was refused and the session could be renewed. `send` takes the present token. */
export async function sendInSession<Answer>(
  send: () => Promise<Answer>,
  isRefused: (answer: Answer) => boolean,
): Promise<Answer> {
  const renew = noteSession();
  const answer = await send();
  return isRefused(answer) && (await renew()) ? send() : answer;
}

/** Replaces an earlier token of this page in an encoded form or an address. Those of other servers have none. */
export function withPresentToken(encoded: string): string {
  const fieldOf = (token: string) =>
    urlEncode({ [needs.systemPreferences.getCSRFKeyName()]: token });
  const formerFields = formerTokens.map(fieldOf);
  return encoded
    .split(/([?&])/)
    .map((part) => (formerFields.includes(part) ? fieldOf(presentToken()) : part))
    .join('');
}
