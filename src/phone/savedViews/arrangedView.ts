import { isEmpty } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { type ChartState, viewState } from '#kit/views/savedViews/viewState';
import { isListView } from '#workspace/contract/listView';
import type { View } from '#workspace/contract/view';
import type { WidgetApp } from '#workspace/contract/widgetApp';
import type { WidgetFrame } from '#workspace/contract/widgetFrame';

/** The user has arranged this list or chart. */
export interface ArrangedView extends View {
  viewConf: WidgetApp;
  portlet?: WidgetFrame;
  /** A chart keeps its frame here. */
  config?: { portlet?: WidgetFrame };
  /** A chart keeps its records and its widget's id here. */
  renderer?: { records?: unknown[]; graphViewId?: string };
  /** Only charts have this operation. */
  getState?(): ChartState;
}

export const frameOf = ({ portlet, config }: ArrangedView): WidgetFrame | undefined =>
  portlet ?? config?.portlet;

export const recordsOf = (view: ArrangedView): unknown[] =>
  isListView(view) ? view.getRecords() : (view.renderer?.records ?? []);

/** Also inside a container each widget keeps views of its own, though others may show the same records. */
export const widgetIdOf = ({ viewConf, renderer }: ArrangedView): string =>
  viewConf.WIDGET_ID || renderer?.graphViewId || '';

/** Returns whether the view is a chart to which the user has added no order and no filter. */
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
