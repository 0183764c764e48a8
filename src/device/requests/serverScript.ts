import { joinAddress } from '#core/paths/join';
import { attempt, type Fail } from '#core/server/attempt';
import { page } from '#core/server/page';
import { getDomainUrl, getHybridAjaxInd, getMetaDataServlet } from '../settings/settings';
import { formHeaders, postToServer, problemText, sendSecureHttpRequest } from './pinnedRequests';

export type ServerScript = 'PREFERENCES' | 'INIT' | 'JSRBL';

/** Texts in a script may speak of pages, but no script begins like one. */
const isPage = (text: string): boolean => text.trimStart().startsWith('<');

/**
 * Gets a script of the start-up as text. When the session has expired the server sends a page instead:
 * the app goes back to its landing page, and neither callback runs.
 */
export function fetchServerScript(
  module: ServerScript,
  failure: Fail,
  success: (script: string) => void,
): void {
  const take = (text: string) => {
    if (isPage(text)) page.open('index.html');
    else success(text);
  };
  const query = `module=${module}`;
  if (getHybridAjaxInd() === 'true') {
    sendSecureHttpRequest(
      { reqOptions: postToServer(getMetaDataServlet(), query, formHeaders) },
      (problem) => failure(problemText(problem)),
      ({ body }) => take(body),
    );
  } else {
    const address = `${joinAddress(getDomainUrl(), getMetaDataServlet())}?${query}`;
    attempt(() => readText(address), failure, take);
  }
}

/** The page waits: what it loads next needs the script. */
function readText(address: string): string {
  const request = new XMLHttpRequest();
  request.open('GET', address, false);
  request.send();
  if (request.status !== 200) {
    throw new Error(`The server answered with status ${request.status}`);
  }
  const asked = new URL(address, location.href);
  if (new URL(request.responseURL).origin !== asked.origin) {
    throw new Error('The answer came from another server.');
  }
  return request.responseText;
}
