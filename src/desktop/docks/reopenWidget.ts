import { runSafely } from '#core/log/runSafely';
import { ownGlobal } from '#core/values/ownGlobal';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { type ClosedWidget, VCDM } from '#workspace/dock/dockModel';
import { focusContainer } from '../widgets/frame/focus';
import { frameIdOf } from '../widgets/frame/frameId';
import { widgetContainerOf } from '../workspaces/widgetContainerOf';

declare global {
  /** The model of the views, which exists once the desktop's views have loaded. */
  interface MultiViewModel {
    markWidgetOpened?(widgetId: string): void;
  }
}

/** Opens a closed widget again in its layout. One that can't be built stays in the dock. */
export function reopenWidget(widget: ClosedWidget): void {
  const { id, LAYOUT_ID } = widget;
  const layoutId = LAYOUT_ID ?? workspaceMetadata.getCurrentLayoutId();
  const container = widgetContainerOf(LAYOUT_ID);
  // The workspace may show a page in place of its widgets.
  if (!container) return;
  ownGlobal('QMM')?.markWidgetOpened?.(id);
  workspaceMetadata.updateWidgetDef(layoutId, id, { CLOSED_IND: 'N' });
  VCDM.removeIconFromAppDock(id);
  // The last icon of a dock has gone, and with it the focus. It is set now, since the widget returns it after its
  // load.
  if (document.activeElement === document.body) focusContainer(container);
  runSafely(() => container.addWidget(id));
  if (container.find('itemId', frameIdOf(id)).length) return;
  workspaceMetadata.updateWidgetDef(layoutId, id, { CLOSED_IND: 'Y' });
  VCDM.addIconToAppDockModel(widget);
}
