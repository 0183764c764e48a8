/*
 * Summarises the children of a container record, adding the default view to those that are single
 * widgets.
 */
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import { viewsOf } from '../../views/savedViews/viewsList';

interface ChildSummary {
  WIDGET_ID?: string;
  WIDGET_DISPLAY_NM?: string;
  CONTAINER_FLAG?: string;
  /** A single widget shows this view first. */
  VIEW_ID?: string;
  VIEW_DISPLAY_NM?: string;
}

/** Lists the widgets inside a container widget. */
export const childWidgets = ({ CHILD_WIDGETS }: WidgetRecord): ChildSummary[] =>
  (CHILD_WIDGETS || []).map((child) => {
    const { WIDGET_ID, WIDGET_DISPLAY_NM, CONTAINER_FLAG } = child;
    const widget = { WIDGET_ID, WIDGET_DISPLAY_NM, CONTAINER_FLAG };
    const view = viewsOf(child).find(({ DEFAULT_VIEW_IND }) => DEFAULT_VIEW_IND === 'Y');
    // A container, or a child without a view marked 'Y', gets no view keys at all, rather than
    // keys that hold undefined.
    if (CONTAINER_FLAG === 'Y' || !view) return widget;
    return { ...widget, VIEW_ID: view.VIEW_ID, VIEW_DISPLAY_NM: view.VIEW_DISPLAY_NM };
  });
