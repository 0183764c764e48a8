import { plainText } from '../dialogs/plainText';
import { htmlDecode } from '../values/texts';
import { VRB } from './resourceBundle';

/** Metadata gives a name as a key of a bundle or as the text itself, in which the server writes character references. */
export const nameInBundle = (
  bundleKey: string | null | undefined,
  name = '',
  otherBundleKey?: string,
): string => plainText(VRB.getBundleValue(bundleKey, name, otherBundleKey)) || htmlDecode(name);
