import { needs } from '../needs';
import { urlEncode } from '../values/encoding';
import { isSessionExpired } from './answerChecks';
import type { PreparedRequest, RequestParams } from './requestConfig';
import { decryptResponseText, sealingKey } from './sealing';

export const resetContentStatus = 205;

export const usualTimeout = () => Number(needs.systemPreferences.getAjaxRequestTimeOutPeriod());

interface SentForm extends Pick<PreparedRequest, 'method' | 'url' | 'timeout'> {
  /** Form data can contain files. */
  data: RequestParams | FormData;
}

export const hasSucceeded = ({ status }: XMLHttpRequest): boolean => status >= 200 && status <= 299;

/**
 * Sends the parameters as a form. It calls back at the end of the request, even after a failure.
 */
export function postForm(
  request: XMLHttpRequest,
  { method, url, timeout = usualTimeout(), data }: SentForm,
  end: () => void,
): void {
  const timer = timeout > 0 ? setTimeout(() => request.abort(), timeout) : undefined;
  request.onloadend = () => {
    clearTimeout(timer);
    end();
  };
  request.open(method, url);
  const isEncoded = !(data instanceof FormData);
  if (isEncoded) {
    request.setRequestHeader('Content-Type', 'application/x-www-form-urlencoded; charset=UTF-8');
  }
  request.send(isEncoded ? urlEncode(data) : data);
}

/**
 * Reads the answer in the form that the caller wants. Without a body, the result is the request
 * itself.
 */
export function sendForm(
  request: XMLHttpRequest,
  config: PreparedRequest,
  succeed: (answer: unknown) => void,
  fail: () => void,
): void {
  const key = sealingKey();
  postForm(request, config, () => {
    if (!hasSucceeded(request)) return fail();
    // A page of the server may consist of line breaks.
    if (!/\S/.test(request.responseText)) return succeed(request);
    const answer = readAnswer(request.responseText, config.type, key);
    return answer === undefined ? fail() : succeed(answer);
  });
}

/**
 * Returns undefined for an unreadable text. A page instead of data stays a text, so that the later
 * checks recognise it.
 */
function readAnswer(received: string, type: string, key?: string): unknown {
  const text = decryptResponseText(received, key);
  if (text === undefined || type === 'html') return text;
  try {
    return JSON.parse(text);
  } catch {
    return isSessionExpired(text) ? text : undefined;
  }
}
