import { queryParameter } from '#core/values/encoding';
import type { ServerDocument } from './requestDocument';

/** The header may have the name twice. Then only the encoded one has all characters. */
function nameIn(disposition: string): string {
  const [, encoded] = /filename\*\s*=\s*[^';]*'[^';]*'([^;]*)/i.exec(disposition) ?? [];
  // In a query, these characters would have a meaning.
  if (encoded)
    return queryParameter(`name=${encoded.replace(/[&+]/g, encodeURIComponent)}`, 'name');
  const [, quoted, plain] = /filename\s*=\s*(?:"([^"]*)"|([^;]*))/i.exec(disposition) ?? [];
  return quoted ?? plain ?? '';
}

/** Spreadsheets have no ending in their type. */
const endings: Record<string, string> = {
  'application/vnd.ms-excel': 'xls',
  'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet': 'xlsx',
};

function endingOf(contentType: string): string {
  const [, ending = 'pdf'] = /\/(\w+)$/.exec(contentType) ?? [];
  return endings[contentType] ?? ending;
}

/** Makes a file of a document, with the name that the server has given it. */
export function namedFile({ bytes, type = '', disposition = '' }: ServerDocument): File {
  const contentType = type.toLowerCase().replace(/\s*;.*/s, '');
  // The name comes from outside, and must not lead out of the folder.
  const name = nameIn(disposition)
    .trim()
    .replace(/[^\p{L}\p{M}\d_.-]/gu, '_')
    .replace(/^\.+/, '');
  return new File([bytes], name || `document.${endingOf(contentType)}`, { type: contentType });
}
