/*
 * Creates the view of a widget with the class found for its view type, and appends what it renders
 * to the content element of the widget's frame. Without a class or a content element it returns
 * before anything is created.
 */
import { elementsOf } from '#core/components/component';
import type { LoadedView } from '../contract/view';
import type { AppEventRegistry } from '../widgets/appEvents';
import type { ViewMetadata } from '../widgets/viewRecords';
import type { Apps } from './appLoader';
import { findViewClass } from './viewClass';

interface MultiView {
  setViewObj?(view: LoadedView): void;
}

export type StartedWidget = Pick<
  Apps,
  'portlet' | 'widgetConfig' | 'workspaceID' | 'scope' | 'extraParamsHandler' | 'extraParams'
>;

/** Draws a widget's view into the content of its frame. */
export function startView(app: StartedWidget, md: ViewMetadata, appEvents: AppEventRegistry): void {
  const ViewClass = findViewClass(md.FLD_VIEW_TYPE);
  const [frame] = elementsOf(app.portlet?.getItem(0) ?? []);
  const content = frame?.querySelector('.widget-content');
  if (!ViewClass || !content) return;
  const view = new ViewClass({
    appendTO: content,
    parentContainer: content,
    md,
    viewMD: md,
    formId: md.FLD_DATA_SRC_ID,
    widgetId: app.widgetConfig.WIDGET_ID,
    workspaceId: app.workspaceID,
    isLookup: app.widgetConfig.ISLOOKUP,
    appEvents,
    scope: app.scope,
    extraParamsHandler: app.extraParamsHandler,
    extraParams: app.extraParams ?? {},
  });
  // This comes before rendering, so the object has already been given the view when renderFormView
  // runs.
  (appEvents.getMVObj() as MultiView | undefined)?.setViewObj?.(view);
  // getGroupViewComponent is asked only if the view has no renderFormView or its form view is null
  // or undefined.
  const made = view.renderFormView?.().getFormView() ?? view.getGroupViewComponent?.();
  if (made) content.append(...elementsOf(made));
}
