import { VRB } from '#core/texts/resourceBundle';
import type { Flag } from '#core/values/flags';
import type { Mode } from '../contract/definition';
import type { ItemConfig } from '../contract/itemConfig';
import { applyOverrides, componentTypeOf, modeOf } from '../definitions/itemRules';
import { labelOf } from '../values/texts/labels';
import { dataItemsOf } from './rowItems';

/** A binding draws a table of rows from these. */
export interface TableSettings {
  /** Lists the items that each row shows. The others are seen only in the window of "More". */
  columns: ItemConfig[];
  /** A row is laid out in this many columns, which leaves some empty when it has few items. */
  totalColumns: number;
  allowsAdding: boolean;
  allowsRemoving: boolean;
}

const defaultLimit = 4;

/** A column that the table names is editable outside view mode, unless business code says otherwise. */
function asNamedColumn(item: ItemConfig, tableMode?: Mode): ItemConfig {
  const editableInd: Flag = tableMode === 'view' ? 'N' : 'Y';
  const column = applyOverrides(
    { ...item, editableInd, mode: tableMode && item.mode },
    item.preInitConfig,
  );
  const mode = modeOf(column);
  return { ...column, mode, xtype: componentTypeOf(column, mode) };
}

function candidatesOf({ children = [], dsKeyColumnId, givenMode }: ItemConfig): ItemConfig[] {
  const items = dataItemsOf(children);
  if (!dsKeyColumnId) return items;
  const named = dsKeyColumnId.split(',').map((itemId) => itemId.trim());
  return items
    .filter(({ itemId = '' }) => named.includes(itemId))
    .map((item) => asNamedColumn(item, givenMode));
}

export function tableSettings(table: ItemConfig): TableSettings {
  const { givenMode, minLength, maxLength } = table;
  const limit = Math.max(Number.parseInt(String(table.totalColumns), 10), 0) || defaultLimit;
  // An item's span in its own form would push the later columns away from their labels.
  const columns = candidatesOf(table)
    .slice(0, limit)
    .map((item): ItemConfig => ({ ...item, hideLabel: 'Y', colSpan: 1 }));
  const allowsRemoving = givenMode !== 'view';
  return {
    columns,
    totalColumns: columns.length < limit ? columns.length + 2 : limit,
    allowsAdding: allowsRemoving && String(minLength ?? '') !== String(maxLength ?? ''),
    allowsRemoving,
  };
}

/** Returns markup from outside. Unlike a field's own label, it prefers the bundle's text. */
export function columnLabelOf(column: ItemConfig): string {
  const { itemType, bundleKey, displayNmKey } = column;
  if (itemType === 'HIDDEN') return '';
  return VRB.getBundleValue(bundleKey, `LBL_${displayNmKey}`) || labelOf(column).wholeText;
}
