import { plainText } from '../dialogs/plainText';
import { VRB } from './resourceBundle';

/** Returns a text of the framework's own bundle as plain text. */
export const frameworkText = (key: string, fallback = ''): string =>
  plainText(VRB.getFWBundleValue(key)) || fallback;
