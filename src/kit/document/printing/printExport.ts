import { showErrorWin } from '#core/dialogs/errorWindow';
import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { usualTimeout } from '#core/server/platformRequest';
import type { RequestParams } from '#core/server/requestConfig';
import { urlEncode } from '#core/values/encoding';
import { printOnPhone } from './printPage';

/** Servers and proxies refuse longer addresses. */
const longestAddress = 2000;

const bodyOf = (page: string): string =>
  /<body\b[^>]*>(.*)<\/body\s*>/is
    .exec(page)?.[1]
    ?.replace(/[\r\n\t]/g, ' ')
    .trim() ?? '';

/**
 * Fetches the page without `ajax`, which sends no fields with GET and does not accept a page as an
 * answer.
 */
export function printExport(address: string, fields: RequestParams): void {
  const query = urlEncode(fields);
  const request = new XMLHttpRequest();
  // Without a sign of progress, a user would tap again and get the document twice.
  const wait = { data: fields };
  VQLOADMASKMANAGER.initiateLoadMask(wait);
  request.timeout = usualTimeout() || 0;
  request.onloadend = () => {
    VQLOADMASKMANAGER.hideLoadMask(wait);
    const body = request.status === 200 ? bodyOf(request.responseText) : '';
    if (body) printOnPhone('FormRenderData', body);
    else showErrorWin();
  };
  if (`${address}?${query}`.length <= longestAddress) {
    request.open('GET', `${address}?${query}`);
    request.send();
  } else {
    request.open('POST', address);
    request.setRequestHeader('Content-Type', 'application/x-www-form-urlencoded; charset=UTF-8');
    request.send(query);
  }
}
