import { bundleMarkup } from '#core/texts/bundleText';
import { isEmpty } from '#core/values/kinds';
import { htmlEncode } from '#core/values/texts';

const messageOf = (code: unknown): string =>
  bundleMarkup('fulfilment', String(code)) || htmlEncode(code);

/**
 * Returns the messages for the error codes of a request, one on each line. The bundle's texts are markup. The server
 * may send a single code without a list, and null or an empty text for none.
 */
export const errorMessage = (codes?: unknown): string =>
  [codes]
    .flat()
    .flatMap((code) => (isEmpty(code) ? [] : messageOf(code)))
    .join('\n') || 'Error while processing data.';

Object.assign(globalThis, { errorMessage });
