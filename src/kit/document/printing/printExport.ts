import { showErrorWin } from '#core/dialogs/errorWindow';
import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { postForm } from '#core/server/platformRequest';
import type { RequestParams } from '#core/server/requestConfig';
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
export function printExport(address: string, fields: RequestParams): void {
  const request = new XMLHttpRequest();
  // Without a sign of progress, a user would tap again and get the document twice.
  const wait = { data: fields };
  VQLOADMASKMANAGER.initiateLoadMask(wait);
  postForm(request, { method: 'POST', url: address, data: fields }, () => {
    VQLOADMASKMANAGER.hideLoadMask(wait);
    const body = request.status === 200 ? bodyOf(request.responseText) : '';
    if (body) printOnPhone('FormRenderData', body);
    else showErrorWin();
  });
}
