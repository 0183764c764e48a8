import { VWEC } from '#core/registries/widgetEvents';
import { $ } from '#kit/document/jquery';
import '#kit/document/gestures/longPress';
import type { PressPosition } from '#kit/document/gestures/longPress';
import { controlAt } from '#kit/document/markup/controls';
import { openRecordMenu } from '#kit/document/menus/recordMenu';
import { readAddress } from '#kit/lists/cells';
import { allowedMenuFor } from '#kit/menus/menuFor';
import { rowsOf } from '../shared/rowTaps';
import type { ListRenderDataReady } from './renderState';

const container =
  '<div class="dropdown vq-dropdown" data-item-id="paging_context_menu_container" data-context-paging="true"></div>';

/** A long press, a right click or an icon opens the menu of a record. */
export function bindRowMenus({ listview, context, renderer }: ListRenderDataReady): void {
  if (!context.hasActions) return;
  const { elem, viewConf } = listview;
  const menu = $(container).hide().appendTo(elem);
  const openMenu = (target: Element, position: PressPosition) => {
    const record = renderer.handlerRegistryObj.recordAt(target);
    if (record) openRecordMenu(target, position, allowedMenuFor(context, record), menu);
    return record;
  };
  listview.listen('longpress', rowsOf, (event) => {
    const { detail } = event.originalEvent as unknown as CustomEvent<PressPosition>;
    const record = openMenu(event.target, detail);
    if (!record) return;
    event.preventDefault();
    const cell = controlAt(event.target, '[data-item-data]');
    const { columnId } = readAddress(cell?.dataset.itemData);
    const markup = cell?.querySelector('[data-item-id="templateContainer"]')?.innerHTML;
    viewConf.raiseEvent(VWEC.CONTEXT_CLICK, columnId, markup ?? record[columnId], record);
  });
  listview.listen('longpress', '[data-grouped-header="true"]', (event) => {
    event.preventDefault();
    const row: HTMLElement = event.currentTarget;
    const title = row.querySelector('.group_headerData')?.textContent;
    viewConf.raiseEvent(VWEC.CONTEXT_CLICK, row.dataset.colId, title);
  });
  listview.listen('click', '[data-icon-action="context"]', (event) => {
    event.preventDefault();
    event.stopPropagation();
    openMenu(event.currentTarget, event as unknown as PressPosition);
  });
}
