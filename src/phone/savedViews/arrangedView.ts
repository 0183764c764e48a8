import { isEmpty } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { type ChartState, viewState } from '#kit/views/savedViews/viewState';
import { isListView, type ListView } from '#workspace/contract/listView';
import type { View } from '#workspace/contract/view';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import type { WidgetFrame } from '#workspace/contract/widgetFrame';

/** A list or chart that the user has arranged. */
export interface ArrangedView extends View, Pick<ListView, 'finishFilter'> {
  viewConf: WidgetApp;
  portlet?: WidgetFrame;
  /** Charts have their frame here. */
  config?: { portlet?: WidgetFrame };
  /** Charts have their records and their widget's id here. */
  renderer?: { records?: unknown[]; graphViewId?: string };
  /** Only charts have this operation. */
  getState?(): ChartState;
}

export const frameOf = ({ portlet, config }: ArrangedView): WidgetFrame | undefined =>
  portlet ?? config?.portlet;

export const recordsOf = (view: ArrangedView): unknown[] =>
  isListView(view) ? view.getRecords() : (view.renderer?.records ?? []);

/**
 * Returns the id of the widget whose views are meant. In a container, each widget has views of its
 * own, even if several show the same records.
 */
export const widgetIdOf = ({ viewConf, renderer }: ArrangedView): string =>
  viewConf.WIDGET_ID || renderer?.graphViewId || '';

/** Returns whether the view is a chart without any order or filter of the user. */
export function isChartAsSaved(view: ArrangedView): boolean {
  const state = view.getState?.();
  return state !== undefined && isEmpty(state._sortInfo) && isEmpty(state._colFilters);
}

export function stateOf(view: ArrangedView): string {
  const columnIds = $(view.elem)
    .find('tr[data-item-id="gridColumnHeader"] th[data-column-linked]')
    .toArray()
    .map(({ dataset }) => dataset.columnLinked);
  return viewState(columnIds, isListView(view) ? view.getListState() : {}, view.getState?.());
}
