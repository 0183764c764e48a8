import { isSessionExpired } from '#core/server/answerChecks';
import { usualTimeout } from '#core/server/platformRequest';
import { leaveSession } from '#core/server/sessionEnd';
import { sendInSession, withPresentToken } from '#core/server/sessionRenewal';
import { $ } from '../document/jquery';
import { readData } from './readData';

export interface DocumentRequest {
  method: 'GET' | 'POST';
  url: string;
  contentType: string;
  data?: string;
}

export interface ServerDocument {
  bytes: ArrayBuffer;
  type?: string;
  /** The header with the document's name. */
  disposition?: string;
}

/**
 * Recognises the sign-on page, which the server sends in place of a document without a session. The table of an export
 * is markup, too, but has the type of a spreadsheet.
 */
const isSignOnPage = (text: string, type = ''): boolean =>
  /^text\/html\b/i.test(type) &&
  /^\s*<(!doctype html|html)[\s>]/i.test(text.slice(0, 4096).replace(/<!--.*?-->/gs, ''));

/**
 * A stalled request would block one of the few connections to the server for good. The time limit counts from the
 * last bytes, because a long document may take minutes on a slow network.
 */
function createLimitedRequest(): XMLHttpRequest {
  const request = new XMLHttpRequest();
  const limit = usualTimeout();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const restart = () => {
    clearTimeout(timer);
    if (limit > 0) timer = setTimeout(() => request.abort(), limit);
  };
  request.addEventListener('loadstart', restart);
  request.addEventListener('progress', restart);
  request.addEventListener('loadend', () => clearTimeout(timer));
  return request;
}

/** The app's own server call is of no use here, because it adds fields and reads answers as text. */
const requestBytes = (request: DocumentRequest) =>
  new Promise<ServerDocument>((resolve, reject) => {
    $.ajax({
      ...request,
      dataType: 'binary',
      xhr: createLimitedRequest,
      xhrFields: { responseType: 'arraybuffer' },
      success: (bytes, _status, answer) => {
        const header = (name: string) => answer.getResponseHeader(name) ?? undefined;
        resolve({
          bytes,
          type: header('Content-Type'),
          disposition: header('Content-Disposition'),
        });
      },
      error: ({ status }) => reject(new Error(`The request ended with the status ${status}.`)),
    });
  });

/**
 * Returns the document of an answer, or undefined if that says that the session has ended. Documents can themselves hold
 * a page or data, but these have a name.
 */
function documentIn(answer: ServerDocument): ServerDocument | undefined {
  if (!answer.bytes?.byteLength) throw new Error('The answer is empty.');
  if (answer.disposition) return answer;
  const text = new TextDecoder().decode(answer.bytes);
  const data = readData(text);
  if (isSignOnPage(text, answer.type) || isSessionExpired(data)) return undefined;
  if (data) throw new Error('The server has sent data in place of a document.');
  return answer;
}

/** Resolves without a document if the session has ended, as the user then reads on the landing page. */
export async function requestDocument(
  request: DocumentRequest,
): Promise<ServerDocument | undefined> {
  const { data } = request;
  const send = async () =>
    documentIn(await requestBytes({ ...request, data: data && withPresentToken(data) }));
  const found = await sendInSession(send, (given) => !given);
  if (!found) leaveSession();
  return found;
}
