import { joinAddress } from '#core/paths/join';
import { landingPageAfterEnd, openAfterSession } from '#core/server/sessionEnd';
import { loadLimit, withinLoadLimit } from '#core/startup/loadLimit';
import { showAlert } from '../lifeCycle/nativeDialogs';
import { getDomainUrl, getHybridAjaxInd, getMetaDataServlet } from '../settings/settings';
import { hasSignedOn } from '../signOn/signOnAnswer';
import { formHeaders, postToServer, problemText, sendSecureHttpRequest } from './pinnedRequests';

export type ServerScript = 'PREFERENCES' | 'INIT' | 'JSRBL';

/** A script may contain texts with markup, but it never begins with any. */
const isPage = (text: string): boolean => text.trimStart().startsWith('<');

/** Loads a start-up script as text. Without a session the server sends a page instead, and this resolves to nothing. */
export async function askForScript(module: ServerScript): Promise<string | undefined> {
  const ask = getHybridAjaxInd() === 'true' ? askPinnedClient : askWebView;
  const text = await withinLoadLimit(ask(`module=${module}`));
  if (text.trim() === '') throw new Error('The answer is empty.');
  return isPage(text) ? undefined : text;
}

/** If the certificate is wrong, the app returns to its landing page, and the promise never settles. */
export async function askSecureServer(module: ServerScript): Promise<string | undefined> {
  try {
    return await askForScript(module);
  } catch (error) {
    if ((error as Error).message !== 'CONNECTION_NOT_SECURE') throw error;
    tellInsecureServer();
  }
  return new Promise(() => {});
}

/**
 * The same for a start. Without a session, the app returns to its landing page, too, which only tells of an end if there
 * has been a session.
 */
export async function fetchServerScript(module: ServerScript): Promise<string> {
  const text = await askSecureServer(module);
  if (text !== undefined) return text;
  openAfterSession(hasSignedOn() ? landingPageAfterEnd() : 'index.html');
  return new Promise(() => {});
}

/** True while the user reads the message. The start loads several scripts at once. */
let isTold = false;

function tellInsecureServer(): void {
  if (isTold) return;
  isTold = true;
  const leave = () => openAfterSession('index.html');
  showAlert('Connection is not Secure', undefined, undefined, leave, undefined, leave);
}

const askPinnedClient = (query: string): Promise<string> =>
  new Promise((resolve, reject) =>
    sendSecureHttpRequest(
      { reqOptions: postToServer(getMetaDataServlet(), query, formHeaders) },
      (problem) => reject(new Error(problemText(problem))),
      ({ body }) => resolve(body),
    ),
  );

/**
 * Another firm's site on the same server may have a service worker, which answers an address with what it has kept of it.
 * The app would start with the token of an earlier session, maybe of another user.
 */
const forThisStart = (): string =>
  navigator.serviceWorker?.controller ? `&time=${Date.now()}` : '';

/** Unlike `fetch`, this request decodes the text with the character set that the server names. */
async function askWebView(query: string): Promise<string> {
  const address = `${joinAddress(getDomainUrl(), getMetaDataServlet())}?${query}${forThisStart()}`;
  const request = new XMLHttpRequest();
  request.open('GET', address);
  request.timeout = loadLimit;
  request.send();
  await new Promise((end) => request.addEventListener('loadend', end));
  const { status, responseURL } = request;
  if (status === 0) throw new Error('The server did not answer.');
  if (status !== 200) throw new Error(`The server answered with status ${status}`);
  if (new URL(responseURL).origin !== new URL(address, location.href).origin) {
    throw new Error('The answer came from another server.');
  }
  return request.responseText;
}
