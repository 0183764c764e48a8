import { urlEncode } from '../values/encoding';
import { isSessionExpired } from './answerChecks';
import type { PreparedRequest } from './requestConfig';
import { decryptResponseText } from './sealing';

/** Sends the parameters as a form. An answer without a body is the request itself. */
export function sendForm(
  request: XMLHttpRequest,
  { method, url, timeout, type, data }: PreparedRequest,
  succeed: (answer: unknown) => void,
  fail: () => void,
): void {
  request.onloadend = () => {
    if (request.status < 200 || request.status > 299) return fail();
    if (request.responseText === '') return succeed(request);
    const answer = readAnswer(request.responseText, type);
    return answer === undefined ? fail() : succeed(answer);
  };
  request.open(method, url);
  request.timeout = timeout ?? 0;
  request.setRequestHeader('Content-Type', 'application/x-www-form-urlencoded; charset=UTF-8');
  request.send(urlEncode(data));
}

/**
 * Returns undefined when the text can't be read; a page in place of data stays text, for the
 * checks.
 */
function readAnswer(received: string, type: string): unknown {
  const text = decryptResponseText(received);
  if (text === undefined || type === 'html') return text;
  try {
    return JSON.parse(text);
  } catch {
    return isSessionExpired(text) ? text : undefined;
  }
}
