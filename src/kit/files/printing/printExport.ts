import { showErrorWin } from '#core/dialogs/errorWindow';
import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { isSessionExpired } from '#core/server/answerChecks';
import { postForm } from '#core/server/platformRequest';
import type { RequestParams } from '#core/server/requestConfig';
import { sendInSession } from '#core/server/sessionRenewal';
import { withCsrfToken } from '#forms/exportServlet';
import { readData } from '../readData';
import { printOnPhone } from './printPage';

const bodyOf = (page: string): string =>
  /<body\b[^>]*>(.*)<\/body\s*>/is
    .exec(page)?.[1]
    ?.replace(/[\r\n\t]/g, ' ')
    .trim() ?? '';

/**
 * Fetches the page without `ajax`, which does not accept a page as an answer. The form's values and
 * the session's token are posted, because servers and proxies log addresses.
 */
const post = (url: string, fields: RequestParams) =>
  new Promise<XMLHttpRequest>((resolve) => {
    const request = new XMLHttpRequest();
    const data = withCsrfToken(fields);
    postForm(request, { method: 'POST', url, data }, () => resolve(request));
  });

/** Prints the page with which the server answers the fields. */
export async function printExport(address: string, fields: RequestParams): Promise<void> {
  // Without a sign of progress, a user would tap again and get the document twice.
  const wait = { data: fields };
  VQLOADMASKMANAGER.initiateLoadMask(wait);
  const { status, responseText } = await sendInSession(
    () => post(address, fields),
    (request) => isSessionExpired(readData(request.responseText)),
  );
  VQLOADMASKMANAGER.hideLoadMask(wait);
  const body = status === 200 ? bodyOf(responseText) : '';
  if (body) printOnPhone('FormRenderData', body);
  else showErrorWin();
}
