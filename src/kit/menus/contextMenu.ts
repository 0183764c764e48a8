import { isEmpty } from '#core/values/kinds';

/** A node as the view's metadata has it. */
export interface ContextMenuNode {
  menu_id: string;
  display_key_nm: string;
  /** Empty for a leaf. */
  child_nodes?: ContextMenuNode[] | '';
}

export interface ContextMenuEntry {
  MENUID: string;
  /** Markup, from the view's bundle. */
  LABEL: string;
  /** With "ICON", the entry is one of those that a column of icons shows. */
  TYPE?: string;
  /** Anything but an empty value puts a divider before the entry. */
  SEPERATE?: string;
  SUBMENU?: ContextMenuNode[];
}

/** Describes a view with a context menu. */
export interface ContextMenuScope {
  context: {
    getContextMenuList(): ContextMenuEntry[] | null | undefined;
    /** "APP" draws the menu as an app of its own. */
    getMenuRenderType(): string;
  };
}

export const contextMenuEntries = (
  given: ContextMenuEntry[] | '' | null | undefined,
  scope?: ContextMenuScope,
): ContextMenuEntry[] =>
  isEmpty(given) ? (scope?.context.getContextMenuList() ?? []) : (given as ContextMenuEntry[]);

interface Size {
  width: number;
  height: number;
}

export interface MenuPosition {
  left: number;
  top: number;
  /** Lists inside the menu open to the same side. */
  opensLeft: boolean;
}

/**
 * Returns where a menu opens at the pointer. It opens upwards or to the left if the window ends
 * there. If neither side has room, it moves only as far as it must.
 */
export function placeMenu(
  pointer: { x: number; y: number },
  menu: Size,
  window: Size,
): MenuPosition {
  const opensUp = pointer.y + menu.height > window.height;
  const opensLeft = pointer.x + menu.width > window.width && pointer.x - menu.width > 0;
  const inside = (start: number, size: number, whole: number) =>
    Math.max(Math.min(start, whole - size), 0);
  return {
    left: inside(opensLeft ? pointer.x - menu.width : pointer.x, menu.width, window.width),
    top: inside(opensUp ? pointer.y - menu.height : pointer.y, menu.height, window.height),
    opensLeft,
  };
}
