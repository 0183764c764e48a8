import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { widgetsOf } from '#metadata/holders/workspaces/definitions';
import { QMM } from '../widgets/multiView/multiViewModel';
import type { MultiView } from '../widgets/multiView/multiViewTypes';
import { findInWorkspace } from '../workspaces/findInWorkspace';

declare global {
  interface VqRoot {
    isValidWorkspace: typeof isValidWorkspace;
    isValidWidget: typeof isValidWidget;
    isValidView: typeof isValidView;
  }
}

/** Says whether the user has the workspace. */
export const isValidWorkspace = (workspaceId?: string): boolean =>
  workspaceMetadata.getWorkspaces().some(({ WORKSPACE_ID }) => WORKSPACE_ID === workspaceId);

/** Says whether the widget is in the layout, which belongs to the current workspace. */
export const isValidWidget = (layoutId?: string, widgetId?: string): boolean =>
  widgetsOf(workspaceMetadata.getUpdatedLayoutDef(layoutId ?? '')).some(
    ({ WIDGET_ID }) => WIDGET_ID === widgetId,
  );

/**
 * Says whether the view of a widget is known. Until its metadata has loaded, it isn't. Widgets that business code
 * draws itself never have one.
 */
export const isViewKnown = ({ getCurrentViewObj, mvh }: MultiView): boolean =>
  !getCurrentViewObj || mvh?.getSelectedViewMd() !== undefined;

/** Returns whether the user may see the view of the widget, and the type of that view. */
export function isValidView(widgetId: string): [isValid: boolean, viewType?: string] {
  const widget = findInWorkspace(widgetId) as MultiView | undefined;
  const view = widget?.mvh?.getSelectedViewMd() ?? QMM.getView(QMM.getDefaultView(widgetId) ?? '');
  return [QMM.isViewEntitled(widgetId, view), view?.VIEW_MD?.FLD_VIEW_TYPE];
}

Object.assign(vq, { isValidWorkspace, isValidWidget, isValidView });
