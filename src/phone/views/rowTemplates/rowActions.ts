import { LOGGER } from '#core/log/logger';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { queueViews } from '#forms/requestModels/queues/queues';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { controlAt } from '#kit/document/markup/controls';
import '#kit/document/gestures/longPress';
import type { PressPosition } from '#kit/document/gestures/longPress';
import { openRecordMenu, type RecordMenu } from '#kit/document/menus/recordMenu';
import { menuFor } from '#kit/menus/menuFor';
import type { ViewActions } from '#kit/menus/viewActions';
import type { ListTemplateView } from './listTemplateView';

const name = 'rowActions';
const target = '[data-context-click="true"]';
const container = '[data-item-id="context_menu_container"]';

const rowIndexAt = (element: Element): string =>
  (
    controlAt(element, '[data-item-id="vq-tpl-record"][data-row-index]') ??
    controlAt(element, '[data-row-index]')
  )?.dataset.rowIndex ?? '';

/**
 * Runs the action of a menu entry or a button in a row. An entry with a menu of its own only opens
 * that.
 */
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
  return menuFor(context as ViewActions, dataStore.getRow(rowIndexAt(element)));
}

function openMenu(element: HTMLElement, position: PressPosition, body: HTMLElement): void {
  openRecordMenu(element, position, menuOf(element, viewOf(body)), menuContainer(body));
}

/**
 * Raises the event of the long press. Business code can also read its details from the view
 * afterwards.
 */
function tellPress(element: HTMLElement, view: ListTemplateView): void {
  const rowData = view.dataStore.getRow(rowIndexAt(element));
  const { columnId } = element.dataset;
  Object.assign(view, { rowData, colId: columnId, colValue: element });
  view.listview.viewConf.raiseEvent(VWEC.CONTEXT_CLICK, columnId, element, rowData);
}

/**
 * Lets the user open the actions for a record: with a long press, with icons, or with buttons that
 * act at once. If it is called again for the same body, only the view changes.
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
  ) => {
    listen(pageOwner, body, `${event}.${name}`, selector, (given) => {
      given.preventDefault();
      given.stopPropagation();
      react(given.currentTarget, given.originalEvent as Event);
    });
  };
  const isOnRows = context.opensOnRows;
  const buttons = [`${target} [data-item-id="CONTEXT"] [data-item-action]`];
  // The rows of the request queues have buttons that act at once.
  if (isOnRows && queueViews.includes(scope.viewID ?? '')) {
    buttons.push(`${target} [data-context-id]`);
  }
  on('click', buttons.join(), (button) => {
    const { context: offered, action } = menuOf(button, viewOf(body));
    // A template also draws its buttons for users to whom the view offers no actions.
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
