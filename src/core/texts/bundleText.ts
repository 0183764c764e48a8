import { plainText } from '../dialogs/plainText';
import { VRB } from './resourceBundle';

/**
 * Returns a text of a bundle as the servers write it, for what shows markup. A text that the bundle
 * lacks comes from the other one.
 */
export const bundleMarkup = (
  bundleKey: string | null | undefined,
  key: string,
  otherBundleKey?: string | null,
): string => VRB.getBundleValue(bundleKey, key, otherBundleKey);

/** Returns the same text without its markup, for attributes, values and the text of elements. */
export const bundleText = (...text: Parameters<typeof bundleMarkup>): string =>
  plainText(bundleMarkup(...text));
