import { plainText } from '../dialogs/plainText';
import { htmlDecode } from '../values/texts';
import { bundleMarkup } from './bundleText';

/**
 * Returns the bundle's text for a name, or else the name itself. Both are returned as plain text.
 */
export const plainName = (text: string | undefined, name: string): string =>
  plainText(text ?? '') || htmlDecode(name);

/**
 * In the metadata, a name is either the key of a bundle or the text itself. The server writes
 * character references into such a text.
 */
export const nameInBundle = (
  bundleKey: string | null | undefined,
  name = '',
  otherBundleKey?: string,
): string => plainName(bundleMarkup(bundleKey, name, otherBundleKey), name);
