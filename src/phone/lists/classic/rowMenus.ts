import { VWEC } from '#core/registries/widgetEvents';
import { $ } from '#kit/document/jquery';
import type { ListSettings } from '#kit/lists/listSettings';
import '#kit/document/gestures/longPress';
import { openRecordMenu } from '#kit/document/menus/recordMenu';
import { readAddress } from '#kit/lists/cells';
import { allowedMenuFor } from '#kit/menus/menuFor';
import { rowsOf } from '../shared/rowTaps';
import { tappedCell } from '../shared/tappedCell';
import type { ListRenderer } from './listRenderer';

type Press = GlobalEventHandlersEventMap['longpress'];

/** A long press or a right click opens the menu of a record. */
export function bindRowMenus(
  list: Pick<
    ListRenderer,
    'ptScope' | 'eventHandler' | 'context' | 'rowData' | 'colId' | 'colValue'
  >,
): void {
  const { ptScope: view } = list;
  view.listen('longpress', rowsOf, (event) => {
    const { detail } = event.originalEvent as unknown as Press;
    const cell = tappedCell(event.target, detail.clientY);
    const { columnId, rowIndex } = readAddress(cell?.dataset.itemData);
    const record = list.eventHandler.getRow(rowIndex);
    if (!record) return;
    event.preventDefault();
    openRecordMenu(event.target, detail, allowedMenuFor(list.context, record));
    list.rowData = record;
    list.colId = columnId;
    list.colValue = record[columnId];
    view.viewConf.raiseEvent(VWEC.CONTEXT_CLICK, columnId, record[columnId], record);
  });
}

/** Disables the buttons in rows whose actions the view does not offer. */
export function disableActions(
  list: HTMLElement,
  { hasContextActions, hasDetailAction }: ListSettings,
): void {
  if (hasContextActions && hasDetailAction) return;
  const action = hasContextActions ? 'vq-detailaction-fld' : 'vq-contextaction-fld';
  $(list).find(`[data-item-id="${action}"]`).addClass('vq-action-disabled');
}
