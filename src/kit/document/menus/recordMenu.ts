import { VMHR } from '#core/registries/contextMenuHandlers';
import { vq } from '#core/root';
import { isArray, isEmpty, isFunction } from '#core/values/kinds';
import type { ViewActions } from '../../menus/viewActions';
import { partWithId } from '../elements/partWithId';
import './contextMenu';
import { whenRemoved } from '../elements/removal';
import { dropSecondTap } from '../gestures/dropSecondTap';
import type { PressPosition } from '../gestures/longPress';
import { onTapAnywhere } from '../gestures/taps';
import { $ } from '../jquery';
import { listen, pageOwner } from '../listen';
import { controlAt } from '../markup/controls';

export interface RecordMenu {
  context: ViewActions;
  /** The view's condition selects the entries by this. Without it, all entries are offered. */
  subject?: unknown;
  /** The handler of the chosen entry receives this. */
  action: { record: { data: unknown }; menuObj: unknown; scope: unknown };
}

const id = 'context_menu_container';
const openMenu = '[data-context="submenu"]';

/**
 * The page has one container for menus. A menu in a window has to be inside it, since the page
 * around is inert.
 */
function pageContainer(target: Element): JQuery {
  const known = partWithId(id);
  const container = known.length ? known : $(`<div id="${id}" class="dropdown vq-dropdown"></div>`);
  return container.appendTo(target.closest<HTMLElement>('.modal') ?? document.body);
}

function allowedEntries({ context, subject }: RecordMenu): string[] {
  if (subject === undefined) return [];
  const condition = VMHR.getCondition(context.viewMD.VIEW_ID ?? '');
  const allowed = isFunction(condition) ? condition({ data: subject }) : [];
  return isArray(allowed) ? (allowed as string[]) : [];
}

/** Fills the container with the view's menu for a record. Returns false when the menu is empty. */
export function fillRecordMenu(container: JQuery, menu: RecordMenu): boolean {
  menu.context.customMenus = allowedEntries(menu);
  const markup = vq.util.getContextMenuHtml('', menu);
  container.html(markup);
  runEntries(container, menu.action);
  return markup !== '';
}

/** Lets the entries of a menu run their handlers. */
export function runEntries(container: JQuery, action: RecordMenu['action']): void {
  listen(pageOwner, container.off('click.menu'), 'click.menu', 'li > a', (event) => {
    event.preventDefault();
    event.stopPropagation();
    const entry = event.currentTarget as HTMLElement;
    const menuId = (entry.dataset.contextId ?? '').trim();
    // This entry only opens its own list of entries.
    if (entry.matches('.dropdown-submenu > a') && isEmpty(VMHR.getHandler(menuId))) return;
    vq.util.hideContextMenu();
    VMHR.executeHandler(menuId, action);
  });
}

/** Ends the watch over the element at which the last menu has opened. */
let unfollow = () => {};

/** When a list loads again, the menu of one of its rows would stand beside another record. */
function closeWithTarget(target: Element, container: JQuery): void {
  unfollow = whenRemoved(target, () => {
    if (!container.is(':visible')) return;
    container.hide();
    dropSecondTap();
  });
}

/** Opens what the view offers for the record that the target shows. */
export function openRecordMenu(
  target: Element,
  position: PressPosition,
  menu: RecordMenu,
  container = pageContainer(target),
): void {
  vq.util.hideContextMenu();
  unfollow();
  const isFilled = fillRecordMenu(container, menu);
  container.toggle(isFilled);
  if (!isFilled) return;
  vq.util.setContextMenu(position, container);
  closeWithTarget(target, container);
}

onTapAnywhere('*', (target) => {
  if (!controlAt(target, openMenu)) vq.util.hideContextMenu();
});

const hideOnScroll = ({ target }: Event): void => {
  // A long menu scrolls itself, without closing.
  const isMenu = target instanceof Element && controlAt(target, openMenu);
  if (!isMenu) vq.util.hideContextMenu();
};
addEventListener('scroll', hideOnScroll, { capture: true, passive: true });
