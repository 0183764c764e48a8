import { latestPress } from '#core/events/presses';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { isArray, isEmpty, isFunction } from '#core/values/kinds';
import type { Point } from '#kit/document/gestures/followPointer';
import { menuclickHandler } from '#kit/menus/recordActions';
import { isAllowed } from '#kit/menus/recordNodes';
import type { RecordMenuNode, RecordMenuRoot } from '#workspace/widgets/widgetRecords';
import '../../toolkit/bars/separator';
import { byId } from '../../toolkit/base/componentTable';
import type { Item } from '../../toolkit/base/container';
import { hideMenus, Menu } from '../../toolkit/menu/menu';
import { menuTargetOf } from '../../toolkit/viewport/menuTarget';
import { recordEntryOf, recordNameOf } from './recordEntries';
import type { MenuRecord } from './recordViews';

/** The entries that the view's condition allows for the record whose menu opens. An empty list allows all. */
export let customCondition: unknown[] = [];

export function askCondition(viewId: string, record: MenuRecord): void {
  const condition = VMHR.getCondition(viewId);
  const answer = isFunction(condition) ? condition({ data: record }) : [];
  customCondition = isArray(answer) ? answer : [];
}

/** Says whether a record has an entry. If the record lists its entries itself, the condition doesn't count. */
export function doValidate(menuId: string, { MENUS_AVAILABLE }: MenuRecord): boolean {
  if (MENUS_AVAILABLE) return Object.hasOwn(MENUS_AVAILABLE, menuId);
  return isAllowed(menuId, customCondition, true);
}

/** Fills a menu with the entries below a node. */
export function generateRecordMenu(
  record: MenuRecord,
  node: RecordMenuRoot & { menu_id?: string },
  viewId: string,
  menu = new Menu({ id: node.menu_id }),
): Menu {
  for (const child of node.child_nodes || []) {
    if (child.context_type !== 'MENU') continue;
    const text = recordNameOf(child, viewId);
    const isContainer = child.container_flag === 'Y';
    if (isContainer && !isEmpty(child.child_nodes)) {
      menu.add({ text, menu: generateRecordMenu(record, child, viewId) });
    } else if (child.menu_separator === 'Y') menu.add({ xtype: 'separator' });
    else if (!isContainer && doValidate(child.menu_id, record)) {
      menu.add({ text, ...recordEntryOf(child, viewId, record), handler: menuclickHandler });
    }
  }
  return menu;
}

/** Makes the menu of a view, and destroys its last one. */
export function generateContextMenu(
  roots: RecordMenuRoot[] | undefined,
  viewId: string,
  menuId: string,
  record: MenuRecord,
): Menu | undefined {
  const earlier = byId(menuId);
  if (earlier instanceof Menu) earlier.destroy();
  const root = roots?.[0];
  return root && generateRecordMenu(record, root, viewId);
}

/** The kind of the menu's opener. Entries below an icon are icons themselves, and those below an app have names. */
export type SubMenuKind = 'ICON' | 'APP';

export function generateSubMenu(
  record: MenuRecord,
  { menu_id, child_nodes }: RecordMenuNode,
  viewId: string,
  kind: SubMenuKind,
): Menu {
  const itemOf = (child: RecordMenuNode): Item => {
    const name = recordNameOf(child, viewId);
    const look = {
      cls: `vq-context-default-${kind.toLowerCase()} vq-context-${child.menu_id}`,
      altText: name,
      ...(kind === 'APP' ? { text: name } : { tip: name, iconCls: `${child.menu_id}-cls` }),
    };
    return child.container_flag === 'Y'
      ? { ...look, menu: generateSubMenu(record, child, viewId, kind) }
      : { ...look, ...recordEntryOf(child, viewId, record), handler: menuclickHandler };
  };
  return new Menu({
    id: menu_id,
    cls: 'vq-contextmenu-wrap',
    items: (child_nodes || []).map(itemOf),
  });
}

const pressedTarget = (): Element | Point =>
  latestPress ? menuTargetOf(latestPress) : document.body;

/**
 * When a list scrolls or loads again, another record may stand where the menu has opened. Lists also load by themselves,
 * such as the one of the reports.
 */
function closeOnceMoved(menu: Menu, opener: unknown): void {
  // Code may open a menu after the pressed element has gone.
  if (!(opener instanceof Element && opener.isConnected)) return;
  const { top } = opener.getBoundingClientRect();
  const check = () => {
    // The browser may report only now what has scrolled before the menu opened.
    if (!opener.isConnected || opener.getBoundingClientRect().top !== top) menu.hide();
  };
  menu.listen(window, 'scroll', check, { capture: true });
  const changes = new MutationObserver(check);
  changes.observe(document.body, { childList: true, subtree: true });
  menu.own(() => changes.disconnect());
}

/**
 * Shows the menu of a record, and closes any other. It usually opens where the user has pressed, and is destroyed when it
 * closes.
 */
export function showOnce(menu: Menu, target = pressedTarget()): void {
  hideMenus();
  menu.once = true;
  closeOnceMoved(menu, target instanceof Element ? target : latestPress?.target);
  menu.showAt(target);
}
