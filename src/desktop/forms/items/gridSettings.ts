import type { ItemConfig } from '#forms/contract/itemConfig';
import { numberOf } from './itemSettings';
import { labelSettings } from './labelSettings';
import '../../toolkit/forms/tableFormLayout';
import './groups.css';

/**
 * The layout of every container in a form, with items in columns. Hidden items are drawn, too, since they are also
 * checked.
 */
export const gridSettings = (item: ItemConfig) => ({
  ...labelSettings(item),
  layout: 'tableform',
  layoutConfig: { columns: numberOf(item.totalColumns) ?? 1 },
  drawAll: true,
});
