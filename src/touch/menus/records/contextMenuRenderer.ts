import { LOGGER } from '#core/log/logger';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import { isArray, isEmpty, isFunction, isObject } from '#core/values/kinds';
import { partWithId } from '#kit/document/elements/partWithId';
import { $ } from '#kit/document/jquery';
import { elementWithId } from '#kit/document/markup/controls';
import {
  callFormContainerHandler,
  customMenuHandler,
  formHandlerExecutor,
  menuclickHandler,
} from '#kit/menus/recordActions';
import { isAllowed, leavesOf } from '#kit/menus/recordNodes';
import type { RecordMenuNode, RecordMenuRoot } from '#workspace/widgets/widgetRecords';
import { closePopup, isPopupOpen } from '../../page/popup/popup';
import { viewsModel } from '../viewsModel';
import { addEntry, type EntryStyle } from './recordEntry';

declare global {
  interface VqRoot {
    contextMenuRenderer?: Pick<typeof contextMenuRenderer, 'getContextMenu'>;
  }
}

interface MenuOptions {
  /** The element that receives the entries in place of the panel. */
  parentElem?: Element | JQuery;
  /** False leaves the panel closed. */
  showContextIcon?: boolean;
  menuStyle?: EntryStyle;
  /** The widget that shows the record. */
  widgetId?: string;
}

/** The view of the latest request, and the entries that its condition allows. */
let currentViewId = '';
let allowed: unknown[] = [];

const panel = () => elementWithId('context-app-panel');
const scroller = () => partWithId('context-scroller');

/** A record may name the entries that it allows. A node of a tree or an org chart has its values in `data`. */
function availableIn(record: unknown): object | undefined {
  if (!isObject(record)) return undefined;
  const { MENUS_AVAILABLE, data } = record;
  return isObject(MENUS_AVAILABLE) ? MENUS_AVAILABLE : availableIn(data);
}

function openPanel(): void {
  const element = panel();
  if (element && !isPopupOpen(element))
    partWithId('context-app-img').children('a').trigger('click');
}

function closePanel(): void {
  const element = panel();
  if (element) closePopup(element);
}

/** Shows the actions for a record of a view, and runs the chosen one. */
export const contextMenuRenderer = {
  getContextMenu(
    viewId: string,
    record: unknown,
    _event?: unknown,
    { showContextIcon = true, widgetId }: MenuOptions = {},
  ): void {
    if (!contextMenuRenderer.processAppRequest(viewId, record)) return;
    if (!contextMenuRenderer.validateContextMenu(record)) {
      // A caller may make the menu without showing it.
      if (showContextIcon) openPanel();
      return;
    }
    const menu = viewsModel.getContextMenuList(viewId) ?? [];
    const options: MenuOptions = { showContextIcon, menuStyle: 'icon', widgetId };
    contextMenuRenderer.generateContextMenu(menu, viewId, record, options);
  },

  /** Returns one entry of a view's menu, with all those below it. */
  generateMenusFor(
    record: unknown,
    viewId: string,
    menuId: string,
  ): RecordMenuNode | RecordMenuNode[] {
    contextMenuRenderer.processAppRequest(viewId, record);
    const nodes = contextMenuRenderer.getRawContextMenuList(viewId)?.child_nodes || [];
    return nodes.find(({ menu_id }) => menu_id === menuId) ?? [];
  },

  getRawContextMenuList(viewId: string): RecordMenuRoot | undefined {
    const [root] = viewsModel.getContextMenuList(viewId) ?? [];
    if (!root) LOGGER.error(`No context menu configured for view id= ${viewId}`);
    return root;
  },

  /** Finds out what the record allows. Returns whether its view has a menu at all. */
  processAppRequest(viewId: string, record: unknown): boolean {
    const condition = VMHR.getCondition(viewId);
    const answer = isFunction(condition) ? condition({ data: record }) : [];
    currentViewId = viewId;
    allowed = isArray(answer) ? answer : [];
    return !isEmpty(viewsModel.getContextMenuList(viewId));
  },

  /** Returns false if the panel already has the menu of this record. */
  validateContextMenu: (record: unknown): boolean => scroller().data('record') !== record,

  generateContextMenu(
    menuItems: RecordMenuRoot[],
    viewId: string,
    record: unknown,
    options?: MenuOptions,
  ): void {
    const [root] = menuItems;
    if (root) contextMenuRenderer.generateMenu(record, root, viewId, options);
  },

  /** Fills the panel, or another element, with the entries that the record allows. */
  generateMenu(
    record: unknown,
    { child_nodes }: RecordMenuRoot,
    viewId: string,
    { parentElem, showContextIcon, menuStyle = 'icon', widgetId }: MenuOptions = {},
  ): void {
    const menu = parentElem ? $(parentElem as HTMLElement) : scroller();
    const isLimited = contextMenuRenderer.isValidationRequired(record, viewId);
    const entries = (child_nodes || [])
      .flatMap(leavesOf)
      .filter((node) => node.container_flag === 'N' && node.menu_separator !== 'Y')
      .filter(({ menu_id }) => !isLimited || contextMenuRenderer.doValidate(menu_id, record));
    menu.empty().removeData('record');
    for (const target of menu) {
      for (const node of entries) addEntry(target, node, { viewId, record, widgetId }, menuStyle);
    }
    // There is nothing to show, but the record may allow some entries the next time.
    if (entries.length === 0) closePanel();
    else {
      menu.data('record', record as object);
      if (showContextIcon) openPanel();
    }
  },

  /** Adds one of the entries below a node. */
  buildMenu(
    target: Element | JQuery,
    { child_nodes }: RecordMenuRoot,
    index: number,
    record: unknown,
    style: EntryStyle,
  ): void {
    const node = (child_nodes || [])[index];
    const [menu] = $(target as HTMLElement);
    if (node && menu) addEntry(menu, node, { viewId: currentViewId, record }, style);
  },

  isValidationRequired: (record: unknown, viewId: string): boolean =>
    !isEmpty(availableIn(record)) || isFunction(VMHR.getCondition(viewId)),

  /** An entry must be allowed by the record or by the condition of its view. Without either, nothing is allowed. */
  doValidate(menuId: string, record: unknown): boolean {
    const available = availableIn(record);
    if (available && !Object.hasOwn(available, menuId)) return false;
    return isAllowed(menuId, allowed, available !== undefined);
  },

  menuclickHandler,
  callFormContainerHandler,
  customMenuHandler,
};

vq.contextMenuRenderer = contextMenuRenderer;
publish('vq.contextMenu.formHandlerExecutor', formHandlerExecutor);
