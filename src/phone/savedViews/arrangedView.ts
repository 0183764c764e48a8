import { $ } from '#kit/document/jquery';
import { type ChartState, type ListState, viewState } from '#kit/views/savedViews/viewState';
import { childWithView } from '#kit/views/savedViews/viewsList';
import type { WidgetOwner } from '#kit/widgets/widgetRequest';
import type { WidgetMetadata, WidgetRecord } from '#workspace/widgets/widgetMetadata';

interface Frame {
  /** Nothing once the frame has left the page. */
  viewConf?: WidgetOwner;
  CONTAINER_FLAG?: string;
  md: WidgetMetadata;
  /** The saved view that the user has picked last. */
  viewId?: string;
  refreshView(view: WidgetRecord): void;
}

/** A list or a chart, which the user has arranged. */
export interface ArrangedView {
  md: WidgetMetadata;
  elem: HTMLElement | JQuery;
  viewConf: WidgetOwner & { WIDGET_ID: string; parentPortlet?: Frame };
  renderer?: ListState & {
    records?: unknown[];
    listData?: { records?: unknown[] };
    /** The widget of a chart. */
    graphViewId?: string;
  };
  portlet?: Frame;
  /** A chart keeps its frame here. */
  config?: { portlet?: Frame };
  /** Only charts have one. */
  getState?(): ChartState;
}

export const frameOf = ({ portlet, config }: ArrangedView): Frame | undefined =>
  portlet ?? config?.portlet;

export const recordsOf = ({ renderer }: ArrangedView): unknown[] =>
  renderer?.records ?? renderer?.listData?.records ?? [];

/** A view inside a container widget belongs to the child that lists it. */
export function widgetIdOf({ md, viewConf, renderer }: ArrangedView): string {
  const { parentPortlet, WIDGET_ID } = viewConf;
  if (parentPortlet?.CONTAINER_FLAG === 'Y') {
    return childWithView(parentPortlet.md.md, md.getSystemViewId());
  }
  return WIDGET_ID || renderer?.graphViewId || '';
}

export function stateOf(view: ArrangedView): string {
  const columnIds = $(view.elem)
    .find('tr[data-item-id="gridColumnHeader"] th[data-column-linked]')
    .toArray()
    .map(({ dataset }) => dataset.columnLinked);
  return viewState(columnIds, view.renderer, view.getState?.());
}
