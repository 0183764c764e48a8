import { bundleText } from '#core/texts/bundleText';
import { htmlDecode } from '#core/values/texts';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { bundleOf } from '../../fields/base/markerRules';

/** Returns the title of a group of items, which is a text or a key of the item's bundle. */
export const groupTitle = (item: ItemConfig): string =>
  htmlDecode(item.plainLbl) ||
  (item.displayNmKey ? bundleText(bundleOf(item), `LBL_${item.displayNmKey}`) : '');
