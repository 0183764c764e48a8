import type { ItemConfig } from '#forms/contract/itemConfig';
import type { ComponentSettings } from '../../toolkit/base/component';

export type ItemSettings = ComponentSettings & Record<string, unknown>;

/** Reads a number. The server sends numbers as texts, and an empty text for a missing one. */
export const numberOf = (given: unknown): number | undefined => Number(given) || undefined;

/**
 * Returns the settings of an item. Only "Y" makes it visible, unless business code has set the toolkit's own members.
 */
export const itemSettings = (item: ItemConfig): ItemSettings => ({
  name: item.itemId,
  hidden: item.hidden ?? item.visibleInd !== 'Y',
  disabled: item.disabled === true,
  colspan: numberOf(item.colSpan),
  rowspan: numberOf(item.rowSpan),
  // A script that builds an item by itself only names the manager.
  screenView: item.screenView ?? item.manager?.screenView,
});
