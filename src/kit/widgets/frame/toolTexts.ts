import { plainText } from '../../../core/dialogs/plainText';
import { VRB } from '../../../core/texts/resourceBundle';

/** What the framework's bundle calls a tool. */
export const toolText = (key: string, fallback = ''): string =>
  plainText(VRB.getFWBundleValue(key)) || fallback;
