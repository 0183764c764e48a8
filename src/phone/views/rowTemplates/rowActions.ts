import { isSecondTap } from '#core/events/secondTap';
import { LOGGER } from '#core/log/logger';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { queueViews } from '#forms/requestModels/queues/queues';
import { $ } from '#kit/document/jquery';
import '#kit/document/gestures/longPress';
import type { PressPosition } from '#kit/document/gestures/longPress';
import { openRecordMenu, type RecordMenu } from '#kit/document/recordMenu';
import type { ListContext } from '#kit/menus/listContext';
import { menuFor } from '#kit/menus/menuFor';
import type { ListTemplateView } from './listTemplateView';

const name = 'rowActions';
const target = '[data-context-click="true"]';
const container = '[data-item-id="context_menu_container"]';

const rowIndexAt = (element: Element): string =>
  (
    element.closest<HTMLElement>('[data-item-id="vq-tpl-record"][data-row-index]') ??
    element.closest<HTMLElement>('[data-row-index]')
  )?.dataset.rowIndex ?? '';

/** Does what a menu entry or a button of a row stands for. One with entries of its own only leads there. */
export function runAction(element: HTMLElement, action: RecordMenu['action']): void {
  if (element.parentElement?.querySelector(':scope > ul')) return;
  const menuId = (element.dataset.contextId ?? '').trim();
  VMHR.executeHandler(menuId, action);
  LOGGER.log('Context action selected: ', menuId);
}

function menuContainer(body: HTMLElement): JQuery {
  const known = $(body).find(container);
  if (known.length > 0) return known;
  const made = '<div data-item-id="context_menu_container" class="dropdown vq-dropdown"></div>';
  return $(made).hide().appendTo(body);
}

const viewOf = (body: HTMLElement): ListTemplateView => $(body).data(name);

function menuOf(element: HTMLElement, { context, dataStore }: ListTemplateView) {
  return menuFor(context as ListContext, dataStore.getRow(rowIndexAt(element)));
}

function openMenu(element: HTMLElement, place: PressPosition, body: HTMLElement): void {
  openRecordMenu(element, place, menuOf(element, viewOf(body)), menuContainer(body));
}

/**
 * Raises the event with what was pressed, which business code also finds in the view afterwards.
 */
function tellPress(element: HTMLElement, view: ListTemplateView): void {
  const rowData = view.dataStore.getRow(rowIndexAt(element));
  const { columnId } = element.dataset;
  Object.assign(view, { rowData, colId: columnId, colValue: element });
  view.listview.viewConf.raiseEvent(VWEC.CONTEXT_CLICK, columnId, element, rowData);
}

/**
 * Lets rows offer what can be done with their records: by a long press, by icons, or by buttons that act
 * at once. Called again for the same body, it only changes the view.
 */
export function bindRowActions(body: HTMLElement, view: ListTemplateView): void {
  const { context, scope } = view;
  if (!context?.hasActions) return;
  const isBound = viewOf(body) !== undefined;
  $(body).data(name, view);
  if (isBound) return;
  const on = (
    event: string,
    selector: string,
    react: (element: HTMLElement, event: Event) => void,
  ) =>
    $(body).on(`${event}.${name}`, selector, (given) => {
      given.preventDefault();
      given.stopPropagation();
      react(given.currentTarget, given.originalEvent as Event);
    });
  const isOnRows = context.opensOnRows;
  const buttons = [`${target} [data-item-id="CONTEXT"] [data-item-action]`];
  // The rows of the request queues have buttons that act at once.
  if (isOnRows && queueViews.includes(scope.viewID ?? '')) {
    buttons.push(`${target} [data-context-id]`);
  }
  on('click', buttons.join(), (button, event) => {
    // A hasty double tap would send an action twice, or open its form above itself.
    if (isSecondTap(event as MouseEvent)) return;
    const { context: offered, action } = menuOf(button, viewOf(body));
    // A template draws its buttons also for users to whom the view offers nothing.
    if (offered.getContextMenuList().length > 0) runAction(button, action);
  });
  on('click', '[data-icon-action="context"]', (icon, event) =>
    openMenu(icon, event as MouseEvent, body),
  );
  if (!isOnRows) return;
  on('longpress', target, (pressed, event) => {
    openMenu(pressed, (event as CustomEvent<PressPosition>).detail, body);
    tellPress(pressed, viewOf(body));
  });
}
