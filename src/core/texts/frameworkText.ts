import { plainText } from '../dialogs/plainText';
import { VRB } from './resourceBundle';

/** Returns a text of the framework's own bundle as a reader sees it. */
export const frameworkText = (key: string, fallback = ''): string =>
  plainText(VRB.getFWBundleValue(key)) || fallback;
