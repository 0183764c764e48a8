import { LOGGER } from '../../../core/log/logger';
import { VMHR } from '../../../core/registries/contextMenuHandlers';
import { VWEC } from '../../../core/registries/widgetEvents';
import { $ } from '../../../kit/document/jquery';
import '../../../kit/document/longPress';
import { openRecordMenu, type RecordMenu } from '../../../kit/document/recordMenu';
import { menuFor } from '../../../kit/menus/menuFor';
import type { ListTemplateView } from './listTemplateView';

const name = 'rowActions';
const target = '[data-context-click="true"]';
const container = '[data-item-id="context_menu_container"]';

/** Their rows have buttons that act at once. */
const summaryViews = ['DRAFT', 'PENDING', 'PROCESSED', 'REJECTED'].map(
  (state) => `RM_ACTSUM_${state}_VIEW`,
);

const rowIndexAt = (element: Element): string =>
  (
    element.closest<HTMLElement>('[data-item-id="vq-tpl-record"][data-row-index]') ??
    element.closest<HTMLElement>('[data-row-index]')
  )?.dataset.rowIndex ?? '';

/** Does what a menu entry or a button of a row stands for. One with entries of its own only leads there. */
export function runAction(element: HTMLElement, action: RecordMenu['action']): void {
  if (element.parentElement?.querySelector(':scope > ul')) return;
  VMHR.executeHandler((element.dataset.contextId ?? '').trim(), action);
  LOGGER.log('Context action selected: ', element.outerHTML);
}

function menuContainer(body: HTMLElement): JQuery {
  const known = $(body).find(container);
  if (known.length > 0) return known;
  const made = '<div data-item-id="context_menu_container" class="dropdown vq-dropdown"></div>';
  return $(made).hide().appendTo(body);
}

/**
 * Lets rows offer what can be done with their records: by a long press, by icons, or by buttons that act
 * at once. Listens once for all rows of the body, now and later.
 */
export function bindRowActions(body: HTMLElement, view: ListTemplateView): void {
  const { context, listview, dataStore, scope } = view;
  if (!context || $(body).data(name)) return;
  $(body).data(name, true);
  const { FLD_CONTEXT_ACTION_IND, FLD_CONTEXT_COLUMN } = context.viewMD;
  if (FLD_CONTEXT_ACTION_IND !== 'Y') return;
  const isOnRows = FLD_CONTEXT_COLUMN === 'N';
  const menuOf = (element: Element) => menuFor(context, dataStore.getRow(rowIndexAt(element)));
  const openMenu = (element: HTMLElement, { clientX = 0, clientY = 0 }) =>
    openRecordMenu(element, { clientX, clientY }, menuOf(element), menuContainer(body));

  const buttons = ['[data-item-id="CONTEXT"] [data-item-action]'];
  if (isOnRows && summaryViews.includes(scope.viewID ?? '')) buttons.push('[data-context-id]');
  for (const button of buttons) {
    $(body).on(`click.${name}`, `${target} ${button}`, (event) => {
      event.preventDefault();
      event.stopPropagation();
      runAction(event.currentTarget, menuOf(event.currentTarget).action);
    });
  }
  $(body).on(`click.${name}`, '[data-icon-action="context"]', (event) => {
    event.preventDefault();
    event.stopPropagation();
    openMenu(event.currentTarget, event);
  });
  if (!isOnRows) return;
  $(body).on(`longpress.${name}`, target, (event) => {
    const element: HTMLElement = event.currentTarget;
    event.preventDefault();
    event.stopPropagation();
    openMenu(element, (event.originalEvent as unknown as CustomEvent).detail);
    const record = dataStore.getRow(rowIndexAt(element));
    const { columnId } = element.dataset;
    Object.assign(view, { rowData: record, colId: columnId, colValue: element });
    listview.viewConf.raiseEvent(VWEC.CONTEXT_CLICK, columnId, element, record);
  });
}
