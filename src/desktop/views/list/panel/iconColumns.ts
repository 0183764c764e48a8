import { frameworkText } from '#core/texts/frameworkText';
import { getContextAsIconItems } from '../../../menus/records/recordIcons';
import type { Emitter } from '../../../toolkit/base/emitter';
import type { Row } from '../../../toolkit/data/row';
import type { ActionItem } from '../../../toolkit/grid/actionColumn';
import type { ColumnSettings } from '../../../toolkit/grid/column';
import type { Grid } from '../../../toolkit/grid/gridTypes';
import { contextColumnId } from '../settings/columnSettings';

/** Columns of icons keep their width and position, and the user can't sort by them. */
const fixed = {
  fixed: true,
  hideable: false,
  sortable: false,
  moveable: false,
  hasMenu: false,
} satisfies ColumnSettings;

/** The width of each icon. */
const iconWidth = 26;

const isDisabled = (record: Row | undefined): boolean =>
  record?.get('DISABLED_CONTEXT_IND') === 'Y';

/**
 * Returns the column with the actions for each record, if there are any. At the end of a list it has another title.
 */
export function actionColumn(viewId: string, isLast: boolean): ColumnSettings[] {
  const items = (getContextAsIconItems(viewId) ?? []).map((icon) => ({
    ...icon,
    tooltip: icon.tip,
  }));
  if (!items.length) return [];
  const header = frameworkText(isLast ? 'LBL_CONTEXTACTION_HEADER' : 'LBL_ACTION');
  const width = Math.max(items.length * iconWidth, 2 * iconWidth);
  const column = { ...fixed, xtype: 'actioncolumn', id: 'ACTION', header, width, items };
  return [column as ColumnSettings];
}

/** Returns the column with the button that opens the menu of a record. */
export function contextColumn(viewId: string): ColumnSettings {
  const header =
    frameworkText(`LBL_${viewId}_CONTEXTCOL_HEADER`) || frameworkText('LBL_CONTEXTCOL_HEADER');
  const item: ActionItem = {
    iconCls: 'vq-record-menu',
    tooltip: frameworkText('LBL_RECORD_MENU', 'Menu of the record'),
    getClass: (_value, _cell, record) => (isDisabled(record) ? 'vq-record-menu-off' : ''),
    handler(grid, row, _column, _item, event) {
      const record = (grid as Grid).getStore().getAt(row);
      if (!isDisabled(record)) (grid as Emitter).fireEvent('rowcontextmenu', grid, row, event);
    },
  };
  const column = { ...fixed, xtype: 'contextcolumn', id: contextColumnId, width: 28 };
  return { ...column, header, tooltip: header, items: [item] } as ColumnSettings;
}
