import type { ItemConfig } from '#forms/contract/itemConfig';
import type { ComponentSettings } from '../../toolkit/base/component';

export type ItemSettings = ComponentSettings & Record<string, unknown>;

/** The server sends numbers as texts, and the empty text for a number that is not set. */
export const numberOf = (given: unknown): number | undefined => Number(given) || undefined;

/** Only "Y" shows an item. Business code may have said otherwise in the toolkit's own words. */
export const itemSettings = (item: ItemConfig): ItemSettings => ({
  name: item.itemId,
  hidden: item.hidden ?? item.visibleInd !== 'Y',
  disabled: item.disabled === true,
  colspan: numberOf(item.colSpan),
  rowspan: numberOf(item.rowSpan),
});
