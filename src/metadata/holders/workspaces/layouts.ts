import { isForDevice } from './channels';
import { getCurrentWorkspaceId } from './current';
import {
  additionalWorkspace,
  type LayoutDefinition,
  type WidgetEntry,
  type WorkspaceDefinition,
  widgetsOf,
} from './definitions';
import { getWorkSpaceById, getWorkspaces } from './workspaceList';

const findLayout = (workspace: WorkspaceDefinition | null | undefined, layoutId: string) =>
  workspace?.CHILD_LAYOUTS?.find(({ LAYOUT_ID }) => LAYOUT_ID === layoutId);

/**
 * Returns the current workspace as the user has arranged it. If the user has a copy of it, that
 * copy is returned.
 */
export function getUpdatedWS(): WorkspaceDefinition | undefined {
  const current = getCurrentWorkspaceId();
  if (!current) return undefined;
  return (
    getWorkspaces().findLast(
      ({ WORKSPACE_ID, SYSTEM_WORKSPACE_ID }) =>
        WORKSPACE_ID === current || SYSTEM_WORKSPACE_ID === current,
    ) ??
    (getWorkSpaceById(current) || undefined)
  );
}

export const getUpdatedLayoutDef = (
  layoutId: string,
  workspaceId?: string | null,
): LayoutDefinition | undefined =>
  findLayout(workspaceId ? getWorkSpaceById(workspaceId) : getUpdatedWS(), layoutId);

export const getLayoutsForWS = (workspaceId = getCurrentWorkspaceId()): LayoutDefinition[] =>
  [...getWorkspaces(), additionalWorkspace]
    .filter(({ WORKSPACE_ID }) => WORKSPACE_ID === workspaceId)
    .flatMap(({ CHILD_LAYOUTS }) => CHILD_LAYOUTS ?? [])
    .filter(({ LD_CHANNEL_ID }) => isForDevice(LD_CHANNEL_ID));

/** Returns the layout that opens if a launch names a layout of another workspace. */
export const getCurrentWorkspaceLayout = (): string | undefined => getLayoutsForWS()[0]?.LAYOUT_ID;

export const getAppsByLayoutId = (workspaceId: string, layoutId: string): WidgetEntry[] =>
  widgetsOf(findLayout(getWorkSpaceById(workspaceId), layoutId)).filter(({ WI_CHANNEL_ID }) =>
    isForDevice(WI_CHANNEL_ID),
  );

/** Returns the empty text if only the widget is missing, and undefined if the workspace is. */
export function getAppByLayoutId(
  workspaceId: string,
  layoutId: string,
  widgetId: string,
): WidgetEntry | '' | undefined {
  if (!getWorkSpaceById(workspaceId)) return undefined;
  const apps = getAppsByLayoutId(workspaceId, layoutId);
  return apps.find(({ WIDGET_ID }) => WIDGET_ID === widgetId) ?? '';
}

/** Returns false for an unknown layout. */
export function getDefaultApp(layoutId: string, workspaceId?: string): string | false | undefined {
  const layout = getUpdatedLayoutDef(layoutId, workspaceId);
  if (!layout) return false;
  const app = widgetsOf(layout).find(({ DEFAULT_WIDGET_IND }) => DEFAULT_WIDGET_IND === 'Y');
  return app?.WIDGET_ID ?? layout.CONTEXT_APP_WIDGET;
}

export const getContextApp = (layoutId: string, workspaceId?: string): string | undefined =>
  getUpdatedLayoutDef(layoutId, workspaceId)?.CONTEXT_APP_WIDGET;
