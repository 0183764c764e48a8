import { bundleMarkup } from '#core/texts/bundleText';
import type { Flag } from '#core/values/flags';
import type { Mode } from '../contract/definition';
import type { ItemConfig } from '../contract/itemConfig';
import { applyOverrides, componentTypeOf, modeOf } from '../definitions/itemRules';
import { labelOf } from '../values/texts/labels';
import { dataItemsOf } from './rowItems';

/** The settings with which a binding draws a table of rows. */
export interface TableSettings {
  /** The items that each row shows. The others are only in the window of "More". */
  columns: ItemConfig[];
  /** The number of columns in a row. If the row has fewer items, some columns are empty. */
  totalColumns: number;
  allowsAdding: boolean;
  allowsRemoving: boolean;
}

const defaultLimit = 4;

/**
 * A column that the table names is editable except in view mode, unless business code overrides
 * that.
 */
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
  // The span of an item is for its own form, and would move the later columns away from their
  // labels.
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

/** Returns markup from outside. Unlike the label of a field, it uses the bundle's text first. */
export function columnLabelOf(column: ItemConfig): string {
  const { itemType, bundleKey, displayNmKey } = column;
  if (itemType === 'HIDDEN') return '';
  return bundleMarkup(bundleKey, `LBL_${displayNmKey}`) || labelOf(column).wholeText;
}
