import { plainText } from '../dialogs/plainText';
import { htmlDecode } from '../values/texts';
import { VRB } from './resourceBundle';

/** Returns the text that a bundle has for a name, else the name itself, each as plain text. */
export const plainName = (text: string | undefined, name: string): string =>
  plainText(text ?? '') || htmlDecode(name);

/** Metadata gives a name as a key of a bundle or as the text itself, in which the server writes character references. */
export const nameInBundle = (
  bundleKey: string | null | undefined,
  name = '',
  otherBundleKey?: string,
): string => plainName(VRB.getBundleValue(bundleKey, name, otherBundleKey), name);
