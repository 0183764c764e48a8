/*
 * Builds the markup of context menus as strings, and places and hides the container that holds
 * them. A caller first fills a container with the markup, then has it placed, since placing
 * measures the list inside. The container placed last is kept in one shared variable, through
 * which a tap handler, the back key or Escape can close it without knowing it. Other code reaches
 * the functions through the shared utility object, to which they are added at the end.
 */
import { vq } from '#core/root';
import { isEmpty } from '#core/values/kinds';
import { htmlEncode, markupOf } from '#core/values/texts';
import { takeBackKeyFirst, tellOpening } from '#device/lifeCycle/backKey';
import { isRightToLeft } from '../../layouts/direction';
import {
  type ContextMenuEntry,
  type ContextMenuNode,
  type ContextMenuScope,
  contextMenuEntries,
  placeMenu,
} from '../../menus/contextMenu';
import { dropSecondTap } from '../gestures/dropSecondTap';
import type { PressPosition } from '../gestures/longPress';
import { takeKey } from '../gestures/takeKey';
import { cleanMarkup } from '../markup/cleanMarkup';
import './contextMenu.css';

declare global {
  interface VqUtil {
    getContextMenuHtml: typeof getContextMenuHtml;
    createSubMenu: typeof createSubMenu;
    setContextMenu: typeof setContextMenu;
    hideContextMenu: typeof hideContextMenu;
  }
}

/**
 * The id is encoded here, but the label goes in as markup, so callers must encode or clean it
 * first. An empty string as submenu still gives the classes of a submenu entry; undefined gives a
 * plain one.
 */
const createEntry = (menuId: string, label: string, subMenu?: string): string => {
  const link = `<a href="#" role="menuitem" data-context-id="${htmlEncode(menuId)}">${label}</a>`;
  return subMenu === undefined
    ? `<li>${link}</li>`
    : `<li class="dropdown dropdown-submenu vq-dropdown">${link}${subMenu}</li>`;
};

/**
 * Calls itself for each node with children, so lists nest as deep as the data. A node without
 * children passes undefined and becomes a plain entry.
 */
function createSubMenu(nodes: ContextMenuNode[] = []): string {
  if (nodes.length === 0) return '';
  const entries = nodes.map(({ menu_id, display_key_nm, child_nodes }) =>
    createEntry(
      menu_id,
      markupOf(display_key_nm),
      isEmpty(child_nodes) ? undefined : createSubMenu(child_nodes),
    ),
  );
  return `<ul class="dropdown-menu pull-right" role="menu">${entries.join('')}</ul>`;
}

/** Returns the markup of a view's context menu. Without given entries, the view provides them. */
function getContextMenuHtml(given?: ContextMenuEntry[] | '', scope?: ContextMenuScope): string {
  const entries = contextMenuEntries(given, scope);
  if (entries.length === 0) return '';
  const isApp = scope?.context.getMenuRenderType() === 'APP';
  const classes = isApp
    ? 'pull-left vq-dropdown-dynamic vq-context-app'
    : 'dropdown-menu vq-dropdown-menu pull-left vq-dropdown-dynamic';
  const items = entries.map(({ MENUID, LABEL, SEPERATE, SUBMENU }) => {
    const divider = SEPERATE ? '<li class="divider" role="separator"></li>' : '';
    // An empty array is truthy and yields an empty string, so such an entry keeps the look of a
    // submenu without having a list.
    const subMenu = SUBMENU ? createSubMenu(SUBMENU) : undefined;
    return divider + createEntry(MENUID, cleanMarkup(LABEL), subMenu);
  });
  return `<ul data-context="submenu" role="menu" class="${classes}">${items.join('')}</ul>`;
}

/**
 * The container that was placed last, or undefined once it has been hidden here.
 */
let placed: JQuery | undefined;

/** Places the container at the pointer. The caller shows it, so it may still be hidden. */
function setContextMenu({ clientX, clientY }: PressPosition, container: JQuery): void {
  placed = container;
  dropSecondTap();
  tellOpening();
  const isHidden = container.css('display') === 'none';
  // A hidden element has no size, so it is shown for measuring. Starting at the corner keeps its
  // earlier position from affecting the result.
  container.css({ position: 'absolute', left: 0, top: 0 }).show();
  const menu = container.find('.dropdown-menu').first();
  const { left, top, opensLeft } = placeMenu(
    { x: clientX, y: clientY },
    { width: menu.outerWidth() ?? 0, height: menu.outerHeight() ?? 0 },
    { width: innerWidth, height: innerHeight },
  );
  const origin = container.offsetParent().offset() ?? { left: 0, top: 0 };
  // The position counts from the window, but the style counts from the offset parent. With top
  // 200, a page scrolled by 500 and a parent starting at 40, the style gets 200 + 500 - 40 = 660.
  container.css({ left: left + scrollX - origin.left, top: top + scrollY - origin.top });
  container
    .find('li > .dropdown-menu')
    .css(
      opensLeft || isRightToLeft()
        ? { right: '100%', left: 'auto' }
        : { left: '100%', right: 'auto' },
    );
  if (isHidden) container.hide();
}

/** Hides the menu that was placed last. */
function hideContextMenu(): void {
  // Callers may call this on every tap or scroll. Without an open menu it must end here, or it
  // would drop second taps that have nothing to do with a menu.
  if (!placed) return;
  placed.hide();
  placed = undefined;
  dropSecondTap();
}

function closeContextMenu(): boolean {
  // Visibility is read before hiding, which clears the variable. A container that other code has
  // hidden counts as closed, so the key keeps its usual effect.
  const isOpen = placed?.is(':visible') === true;
  hideContextMenu();
  return isOpen;
}

takeBackKeyFirst(closeContextMenu);

// Listening in the capture phase lets an open menu take Escape before handlers further down the
// page see it.
document.addEventListener(
  'keydown',
  (event) => {
    if (event.key === 'Escape' && closeContextMenu()) takeKey(event);
  },
  true,
);

Object.assign(vq.util, { getContextMenuHtml, createSubMenu, setContextMenu, hideContextMenu });
