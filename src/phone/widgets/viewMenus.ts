/*
 * Fills the header's menus with a widget's views and carries out the user's choice. Each entry
 * carries the ids of its view and widget as data attributes, which chooseView() reads back when an
 * entry is picked. The menu around the entry then decides between switching, updating and
 * removing. These actions run through withSavedViews(), so they start only after its code has
 * loaded and if the frame still has the same renderer.
 */
import { VWEC } from '#core/registries/widgetEvents';
import { viewChoices } from '#kit/views/savedViews/viewsList';
import { isListView } from '#workspace/contract/listView';
import type { ArrangedView } from '../savedViews/arrangedView';
import { menuEntry } from './menuEntries';
import type { Portlet } from './portlet';
import { menuTools, showViewMenus, withSavedViews } from './savedViews';
import { showUnsupported } from './unsupportedTool';

/** Fills each of the menus with the current list of the widget's views. */
export function fillViewMenus(frame: Portlet): void {
  const { viewMd, WIDGET_ID } = frame;
  const views = viewChoices(viewMd.md);
  // The list of each menu is the element right after its tool. Emptying it first keeps a second
  // call from doubling the entries.
  const lists = menuTools(frame).next().empty();
  for (const { id, name, isShown } of views) {
    menuEntry(name)
      .attr({ 'data-view-id': id, 'data-widget-id': WIDGET_ID })
      .toggleClass('active', isShown)
      .appendTo(lists);
  }
  // With a single view there is nothing to choose, so this call leaves the menus as they are.
  if (views.length > 1) showViewMenus(frame);
}

function switchTo(frame: Portlet, VIEW_ID: string, widgetId?: string): void {
  withSavedViews(frame, (action) => {
    // Set inside the callback, so the frame keeps its old view id if the action never starts.
    frame.viewId = VIEW_ID;
    action.widID = widgetId;
    action.afterSaveAsRevertParams({ VIEW_ID, widgetId: widgetId ?? action.getWidgetId() });
  });
}

export const revertView = (frame: Portlet): void =>
  switchTo(frame, frame.viewMd.getSystemViewId() ?? '');

function update(frame: Portlet, viewId: string): void {
  const view = frame.renderer as ArrangedView | undefined;
  // A list gives its records through a method; for other views they are read from the inner
  // renderer, if there is one.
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
  // A tool and its list share a parent, so the right tool is the one whose parent contains the
  // entry.
  const menu = menuTools(frame).filter((_, tool) => tool.parentElement?.contains(entry) ?? false);
  // Undefined if no menu contains the entry, which then leads to a plain switch of the view.
  const tool = menu.attr('data-item-id');
  if (tool === 'portlet_updateTool') update(frame, viewId);
  else if (tool === 'portlet_removeTool') {
    withSavedViews(frame, (action) => action.updateRemoveView(viewId, 'remove'));
  } else switchTo(frame, viewId, widgetId);
}
