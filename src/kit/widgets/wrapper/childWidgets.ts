import type { WidgetRecord } from '#workspace/widgets/widgetMetadata';
import { viewsOf } from '../../views/savedViews/viewsList';

interface ChildWidget {
  WIDGET_ID?: string;
  WIDGET_DISPLAY_NM?: unknown;
  CONTAINER_FLAG?: unknown;
  /** Of a single widget: the view that it shows first. */
  VIEW_ID?: string;
  VIEW_DISPLAY_NM?: string;
}

/** The widgets inside another one. */
export const childWidgets = ({ CHILD_WIDGETS }: WidgetRecord): ChildWidget[] =>
  (CHILD_WIDGETS || []).map((child) => {
    const { WIDGET_ID, WIDGET_DISPLAY_NM, CONTAINER_FLAG } = child;
    const widget = { WIDGET_ID, WIDGET_DISPLAY_NM, CONTAINER_FLAG };
    const view = viewsOf(child).find(({ DEFAULT_VIEW_IND }) => DEFAULT_VIEW_IND === 'Y');
    if (CONTAINER_FLAG === 'Y' || !view) return widget;
    return { ...widget, VIEW_ID: view.VIEW_ID, VIEW_DISPLAY_NM: view.VIEW_DISPLAY_NM };
  });
