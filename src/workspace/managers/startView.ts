import { elementsOf, type Item } from '#core/components/component';
import { findViewClass } from '#core/registries/viewClass';
import type { AppEventRegistry } from '../widgets/appEvents';
import type { ViewMetadata } from '../widgets/widgetMetadata';
import type { Apps } from './appLoader';

/** Most views draw themselves; those of forms and of app containers hand over what they made. */
interface View {
  renderFormView?(): { getFormView(): Item };
  getGroupViewComponent?(): Item;
}

interface MultiView {
  setViewObj?(view: View): void;
}

/** Draws a widget's view into the content of its frame. */
export function startView(app: Apps, md: ViewMetadata, appEvents: AppEventRegistry): void {
  const ViewClass = findViewClass(md.FLD_VIEW_TYPE ?? '');
  const [frame] = elementsOf(app.portlet?.getItem(0) ?? []);
  const content = frame?.querySelector('.widget-content');
  if (!ViewClass || !content) return;
  const view: View = new ViewClass({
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
  (appEvents.getMVObj() as MultiView | undefined)?.setViewObj?.(view);
  const made = view.renderFormView?.().getFormView() ?? view.getGroupViewComponent?.();
  if (made) content.append(...elementsOf(made));
}
