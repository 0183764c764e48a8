import type { ItemConfig } from '#forms/contract/itemConfig';
import { numberOf } from './itemSettings';
import { labelSettings } from './labelSettings';
import '../../toolkit/forms/tableFormLayout';
import './groups.css';

/** Every container of a form lays its items out in columns. Those out of sight are drawn and checked, too. */
export const gridSettings = (item: ItemConfig) => ({
  ...labelSettings(item),
  layout: 'tableform',
  layoutConfig: { columns: numberOf(item.totalColumns) ?? 1 },
  drawAll: true,
});
