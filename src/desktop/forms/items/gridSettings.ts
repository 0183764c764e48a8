import type { ItemConfig } from '#forms/contract/itemConfig';
import { numberOf } from './itemSettings';
import { labelWidthOf } from './labelWidth';
import '../../toolkit/forms/tableFormLayout';
import './groups.css';

/** Every container of a form lays its items out in columns. Those out of sight are drawn and checked, too. */
export const gridSettings = (item: ItemConfig) => ({
  layout: 'tableform',
  layoutConfig: { columns: numberOf(item.totalColumns) ?? 1 },
  labelWidth: labelWidthOf(item),
  drawAll: true,
});
