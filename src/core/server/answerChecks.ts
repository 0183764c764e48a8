import { needs } from '../needs';
import { VRB } from '../texts/resourceBundle';
import { isEmpty, isObject, isString } from '../values/kinds';
import type { RequestConfig } from './requestConfig';

interface ServerAnswer {
  JSON_MAP?: {
    response?: { FATAL_ERROR?: string; REQUEST_ID?: string };
    SESSION_ERROR?: string;
  };
  TRANSACTION_ERROR?: string;
  REQUEST_ID?: string;
  Status?: string;
}

/**
 * Recognises a sign-on page or an error page that the server has sent instead of data. Data can hold
 * markup, too, and is only a text here if a part of it is missing.
 */
const isPage = (text: string): boolean => /<html[\s/>]/i.test(text) && !/^\s*[{[]/.test(text);

const withReference = (message: string, requestId: string | undefined): string =>
  isEmpty(requestId)
    ? message
    : `${message}<br/><br/>${VRB.getFWBundleValue('LBL_REFERENCE')}:${requestId}`;

/** Returns the server's message for the user if an answer reports a failed operation. */
export function serverError(answer: unknown): string | undefined {
  const { JSON_MAP, TRANSACTION_ERROR, REQUEST_ID } = (answer ?? {}) as ServerAnswer;
  const { FATAL_ERROR, REQUEST_ID: fatalId } = JSON_MAP?.response ?? {};
  const isIdLogged = needs.systemPreferences.isRequestIdLogged();
  if (!isEmpty(FATAL_ERROR)) return withReference(FATAL_ERROR, isIdLogged ? fatalId : undefined);
  if (isEmpty(TRANSACTION_ERROR)) return undefined;
  return withReference(TRANSACTION_ERROR, isIdLogged === 'true' ? REQUEST_ID : undefined);
}

/** The server's answer to a request without a session. */
export const sessionInvalid = { Status: 'Session invalid' };

export function isSessionExpired(answer: unknown): boolean {
  if (isString(answer)) return isPage(answer);
  const { JSON_MAP, Status } = (answer ?? {}) as ServerAnswer;
  return Status === sessionInvalid.Status || JSON_MAP?.SESSION_ERROR === 'SESSION_EXPIRY';
}

/** Returns whether an answer has what its caller needs. */
export function isUsable(
  answer: unknown,
  { mustHave, isChange }: Pick<RequestConfig, 'mustHave' | 'isChange'>,
): boolean {
  if (mustHave === 'response') return isObject(answer) && answer.response !== undefined;
  return !(mustHave || isChange) || !isEmpty(answer);
}
