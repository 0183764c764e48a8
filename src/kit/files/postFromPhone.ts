import { showErrorWin } from '#core/dialogs/errorWindow';
import { LOGGER } from '#core/log/logger';
import type { RequestParams } from '#core/server/requestConfig';
import { urlEncode } from '#core/values/encoding';
import { namedFile } from './namedFile';
import { showServerDocument } from './showServerDocument';

/** Opens the document with which the server answers the fields, or tells the user that this has failed. */
export async function postFromPhone(url: string, fields: RequestParams): Promise<void> {
  const contentType = 'application/x-www-form-urlencoded; charset=UTF-8';
  try {
    const request = { method: 'POST', url, contentType, data: urlEncode(fields) } as const;
    await showServerDocument(request, namedFile);
  } catch (error) {
    LOGGER.error('A document could not be opened.', error);
    showErrorWin();
  }
}
