import { VWEC } from '#core/registries/widgetEvents';
import { $ } from '#kit/document/jquery';
import '#kit/document/longPress';
import { openRecordMenu } from '#kit/document/recordMenu';
import { readAddress } from '#kit/lists/cells';
import { allowedMenuFor } from '#kit/menus/menuFor';
import { rowsOf } from '../shared/rowTaps';
import type { ListRenderer } from './listRenderer';

type Press = GlobalEventHandlersEventMap['longpress'];

/** A long press or the right button of a mouse opens what the view offers for a record. */
export function bindRowMenus(list: ListRenderer): void {
  const { ptScope: view } = list;
  $(list.parentCont).on('longpress.classicList', rowsOf, (event) => {
    const cell = event.target.closest('[data-item-data]') as HTMLElement | null;
    const { columnId, rowIndex } = readAddress(cell?.dataset.itemData);
    const record = list.eventHandler.getRow(rowIndex);
    if (!record) return;
    event.preventDefault();
    const { detail } = event.originalEvent as unknown as Press;
    openRecordMenu(event.target, detail, allowedMenuFor(list.context, record));
    view.viewConf.raiseEvent(VWEC.CONTEXT_CLICK, columnId, record[columnId], record);
  });
}

/** Rows may draw buttons for actions that the view does not have. */
export function disableActions({ parentCont, viewMD }: ListRenderer): void {
  const actions = [
    ['vq-contextaction-fld', viewMD.FLD_CONTEXT_ACTION_IND],
    ['vq-detailaction-fld', viewMD.FLD_DETAIL_ACTION_IND],
  ];
  const missing = actions.find(([, indicator]) => indicator !== 'Y');
  if (missing) $(parentCont).find(`[data-item-id="${missing[0]}"]`).addClass('vq-action-disabled');
}
