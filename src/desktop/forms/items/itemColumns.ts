import { publish } from '#core/registries/publish';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { TableFormLayout } from '../../toolkit/forms/tableFormLayout';
import { numberOf } from './itemSettings';
import { labelSettings } from './labelSettings';
import './groups.css';

/**
 * The layout of every container in a form, with items in columns. Hidden items are drawn, too, since they are also
 * checked.
 */
export const itemColumns = (item: ItemConfig) => ({
  ...labelSettings(item),
  layout: 'tableform',
  layoutConfig: { columns: numberOf(item.totalColumns) ?? 1 },
  drawAll: true,
});

publish('vq.ux.TableFormLayout', TableFormLayout);
