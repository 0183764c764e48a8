/*
 * Offers the actions for a record and publishes them as one renderer object for other scripts. A
 * request for a menu first asks the view's condition, then fills another widget with apps if a
 * node names one, and last builds and shows the menu. Apps and icons are made separately, from the
 * same nodes of the view.
 */
import { latestPress } from '#core/events/presses';
import { VMHR } from '#core/registries/contextMenuHandlers';
import { publish } from '#core/registries/publish';
import { isArray, isFunction } from '#core/values/kinds';
import { ownGlobal } from '#core/values/ownGlobal';
import {
  callFormContainerHandler,
  customMenuHandler,
  formHandlerExecutor,
  menuclickHandler,
} from '#kit/menus/recordActions';
import type { RecordMenuNode } from '#workspace/widgets/widgetRecords';
import { menuTargetOf } from '../../toolkit/viewport/menuTarget';
import type { WidgetPanel } from '../../widgets/widget';
import { fillRecordApps } from './fillRecordApps';
import { RecordApp } from './recordApp';
import { executeHandler } from './recordAppClick';
import { recordNameOf } from './recordEntries';
import { getContextAsIconItems } from './recordIcons';
import {
  askCondition,
  customCondition,
  doValidate,
  generateContextMenu,
  generateRecordMenu,
  generateSubMenu,
  showOnce,
} from './recordMenus';
import { defaultViewOf, type MenuRecord, nodesOf, usableNodesOf, viewOf } from './recordViews';

/** Shows the actions for a record: in a menu at the pointer, or as apps in another widget. */
function getContextMenu(widget: WidgetPanel, record: MenuRecord, event = latestPress): void {
  // The click on an app with children reads this again to find the view for their menu.
  record.widObj = widget;
  const viewId = defaultViewOf(widget);
  const nodes = usableNodesOf(viewId);
  if (!nodes.length) return;
  // Has to come before the menu is generated, since doValidate reads the answer stored here.
  askCondition(viewId, record);
  // With several apps, the last one alone decides which widget is filled.
  const app = nodes.findLast(({ context_type }) => context_type === 'APP');
  if (app?.context_app_widget_id) fillRecordApps(widget, record, app.context_app_widget_id);
  // Without a MENU entry the event keeps its default, so the browser's own menu can still open.
  if (!nodes.some(({ context_type }) => context_type === 'MENU')) return;
  const roots = ownGlobal('QMM')?.getContextMenuList?.(viewId);
  const menu = generateContextMenu(roots, viewId, viewId, record);
  if (!menu) return;
  // Otherwise the browser's own menu would cover this one.
  event?.preventDefault();
  const isTree = viewOf(viewId)?.FLD_VIEW_TYPE === 'TREE';
  // An undefined target, from a node without an element or a missing event, makes showOnce fall
  // back to the latest press.
  showOnce(menu, isTree ? record.element : event && menuTargetOf(event));
}

function getContextApp(
  label: string,
  menuId: string,
  record: MenuRecord,
  grid: unknown,
  menuObj: RecordMenuNode,
): RecordApp {
  const click = { scope: recordMenuRenderer, menuId, record, grid, menuObj };
  return new RecordApp({ itemId: menuId, iconCls: `${menuId}-cls`, label, click });
}

/** Returns a button for each app that the view's condition allows for the record. */
function getContextAsAppItems(
  _bundle: unknown,
  record: MenuRecord,
  source: WidgetPanel,
): RecordApp[] | undefined {
  const viewId = defaultViewOf(source);
  if (!ownGlobal('QMM')?.getContextMenuList?.(viewId)?.length) return undefined;
  const condition = VMHR.getCondition(viewId);
  // The condition gets the bare record here, not wrapped in data as for menus. An empty array
  // allows no app, whereas for menus it allows all. Any answer but an array allows every app.
  const allowed = isFunction(condition) ? condition(record) : undefined;
  return nodesOf(viewId)
    .filter(({ context_type }) => context_type === 'APP')
    .filter(({ menu_id }) => !isArray(allowed) || allowed.includes(menu_id))
    .map((node) => getContextApp(recordNameOf(node, viewId), node.menu_id, record, source, node));
}

const recordMenuRenderer = {
  // A getter, because askCondition replaces the array for each menu. A plain property would keep
  // the one from load time.
  get customCondition() {
    return customCondition;
  },
  getContextMenu,
  getContextAsIconItems,
  getContextAsAppItems,
  getContextApp,
  executeHandler,
  generateSubMenu,
  generateContextMenu,
  generateMenu: generateRecordMenu,
  doValidate,
  menuclickHandler,
  callFormContainerHandler,
  customMenuHandler,
};

publish('vq.contextMenu.contextMenuRenderer', recordMenuRenderer);
publish('vq.contextMenu.formHandlerExecutor', formHandlerExecutor);
Object.assign(globalThis, { WUXCONTEXTMENU: recordMenuRenderer });
