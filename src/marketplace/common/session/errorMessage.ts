import { VRB } from '#core/texts/resourceBundle';
import { htmlEncode } from '#core/values/texts';

/**
 * Returns the messages for the codes of a refused request, line by line. The bundle's texts are
 * markup.
 */
export const errorMessage = (codes: string[] = []): string =>
  codes.map((code) => VRB.getBundleValue('fulfilment', code) || htmlEncode(code)).join('\n') ||
  'Error while processing data.';

Object.assign(globalThis, { errorMessage });
