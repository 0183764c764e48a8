import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import { ownGlobal } from '#core/values/ownGlobal';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { RecordMenuRoot } from '../widgets/widgetRecords';

declare global {
  /** With this, a binding provides information on the views of its widgets. The phone has none. */
  interface MultiViewModel {
    getContextMenuList?(viewId: string): RecordMenuRoot[] | undefined;
  }
  var QMM: MultiViewModel | undefined;
}

interface WidgetContainer {
  appMVRegistry?: AppMVRegistry;
  defaultWidget?: string;
}

/** A widget as the desktop registers it. Its header holds its views. */
interface MultiView {
  mvh?: { getSelectedPanel(): { renderer?: { evaluator?: Evaluator } } | undefined };
  getCurrentViewObj(): unknown;
}

interface Evaluator {
  /** Returns true if it has opened the default app. */
  doSelect(view: unknown): boolean;
}

export function getDefaultContextApp(viewId: string): string | null {
  const [root] = ownGlobal('QMM')?.getContextMenuList?.(viewId) ?? [];
  const entries = root?.child_nodes || [];
  return entries.find(({ default_menu }) => default_menu === 'Y')?.menu_id ?? null;
}

/** Opens the default app of the current layout, and returns whether there was one. */
export function loadDefaultApp(): boolean {
  const container: WidgetContainer | undefined = workspaceMetadata
    .getCurrentWorkspace()
    ?.getWidgetContainer?.();
  const widget = container?.appMVRegistry?.getWidget(container.defaultWidget) as
    | MultiView
    | undefined;
  const evaluator = widget?.mvh?.getSelectedPanel()?.renderer?.evaluator;
  return evaluator?.doSelect(widget?.getCurrentViewObj()) ?? false;
}
