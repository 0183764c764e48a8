import { VRB } from '#core/texts/resourceBundle';
import { isEmpty } from '#core/values/kinds';
import { htmlEncode } from '#core/values/texts';

const messageOf = (code: unknown): string =>
  VRB.getBundleValue('fulfilment', String(code)) || htmlEncode(code);

/**
 * Returns the messages for the codes of a refused request, line by line. The bundle's texts are
 * markup. The server may write a single code without a list, and null or the empty text for none.
 */
export const errorMessage = (codes?: unknown): string =>
  [codes]
    .flat()
    .flatMap((code) => (isEmpty(code) ? [] : messageOf(code)))
    .join('\n') || 'Error while processing data.';

Object.assign(globalThis, { errorMessage });
