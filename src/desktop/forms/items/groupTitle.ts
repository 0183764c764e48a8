import { bundleText } from '#core/texts/bundleText';
import { htmlDecode } from '#core/values/texts';
import type { ItemConfig } from '#forms/contract/itemConfig';

/** Returns the title of a group of items, which is a text or a key of the item's bundle. */
export const groupTitle = ({ plainLbl, displayNmKey, bundleKey }: ItemConfig): string =>
  htmlDecode(plainLbl) || (displayNmKey ? bundleText(bundleKey, `LBL_${displayNmKey}`) : '');
