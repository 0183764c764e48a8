import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { viewChoices } from '#kit/views/savedViews/viewsList';
import { tellFailedModule } from '#kit/windows/failedModule';
import { isListView } from '#workspace/contract/listView';
import type { ArrangedView } from '../savedViews/arrangedView';
import type { SaveAsView } from '../savedViews/saveAsView';
import { menuEntry } from './menuEntries';
import type { Portlet } from './portlet';
import { showUnsupported } from './unsupportedTool';

/** The menus are in the header in this order. */
const menus = ['portlet_switchTool', 'portlet_updateTool', 'portlet_removeTool'];

const menuTools = (frame: Portlet) =>
  frame.findOwn(menus.map((id) => `[data-item-id="${id}"]`).join());

const showViewMenus = (frame: Portlet): void => {
  menuTools(frame).parent().removeClass('hidden').addClass('show');
};

/** Fills each of the menus with the current list of the widget's views. */
export function fillViewMenus(frame: Portlet): void {
  const { viewMd, WIDGET_ID } = frame;
  const views = viewChoices(viewMd.md);
  const lists = menuTools(frame).next().empty();
  for (const { id, name, isShown } of views) {
    menuEntry(name)
      .attr({ 'data-view-id': id, 'data-widget-id': WIDGET_ID })
      .toggleClass('active', isShown)
      .appendTo(lists);
  }
  if (views.length > 1) showViewMenus(frame);
}

/** Loads the code for saved views, and passes an object for one action of the user. */
export function withSavedViews(frame: Portlet, act: (action: SaveAsView) => void): void {
  const view = frame.renderer;
  if (!view) {
    showUnsupported();
    return;
  }
  WUXDOWNLOADMGR.requestScripts(vq.downloadProvider.getConstant('saveView'), () => {
    // The user may have closed the widget in the meantime.
    if (frame.renderer !== view) return;
    const { saveAsRevert: Action } = vq.lib;
    if (!Action) {
      tellFailedModule('vq.lib.saveAsRevert');
      return;
    }
    const action = new Action({ scope: view as ArrangedView });
    frame.saveAsRevertRenderer = action;
    act(action);
  });
}

export function saveView(frame: Portlet): void {
  withSavedViews(frame, (action) => action.saveView());
  if (frame.renderer) showViewMenus(frame);
}

function switchTo(frame: Portlet, VIEW_ID: string, widgetId?: string): void {
  withSavedViews(frame, (action) => {
    frame.viewId = VIEW_ID;
    action.widID = widgetId;
    action.afterSaveAsRevertParams({ VIEW_ID, widgetId: widgetId ?? action.getWidgetId() });
  });
}

export const revertView = (frame: Portlet): void =>
  switchTo(frame, frame.viewMd.getSystemViewId() ?? '');

function update(frame: Portlet, viewId: string): void {
  const view = frame.renderer as ArrangedView | undefined;
  const records = isListView(view) ? view.getRecords() : view?.renderer?.records;
  frame.viewConf.raiseEvent(VWEC.PREF_CHNG, records);
  frame.viewId = viewId;
  if (view?.updateRemoveView || view?.getState) {
    withSavedViews(frame, (action) => action.updateRemoveView(viewId, 'update'));
  } else showUnsupported();
}

/** Runs the action of the menu that contains the entry. */
export function chooseView(frame: Portlet, entry: HTMLElement): void {
  const { viewId = '', widgetId } = entry.dataset;
  const menu = menuTools(frame).filter((_, tool) => tool.parentElement?.contains(entry) ?? false);
  const tool = menu.attr('data-item-id');
  if (tool === 'portlet_updateTool') update(frame, viewId);
  else if (tool === 'portlet_removeTool') {
    withSavedViews(frame, (action) => action.updateRemoveView(viewId, 'remove'));
  } else switchTo(frame, viewId, widgetId);
}
