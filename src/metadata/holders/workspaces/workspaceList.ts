import { bundleMarkup } from '#core/texts/bundleText';
import { encode } from '#core/values/encoding';
import { isEmpty } from '#core/values/kinds';
import { preferences } from '../../preferences/preferences';
import { applicationLayout } from '../applicationLayout';
import { isForDevice } from './channels';
import { additionalWorkspace, type WorkspaceDefinition } from './definitions';
import { running } from './running';

/**
 * The workspaces in the server's order. Callers get the list itself, and some of them change its
 * entries.
 */
let workspaces: WorkspaceDefinition[] = [];

export const getWorkspaces = (): WorkspaceDefinition[] => workspaces;

/** Sets the workspaces that are for the current device. */
export function setApplicationNodeStr(node?: { WORKSPACES?: WorkspaceDefinition[] } | null): void {
  const given = node?.WORKSPACES;
  if (!isEmpty(given)) workspaces = given.filter(({ WD_CHANNEL_ID }) => isForDevice(WD_CHANNEL_ID));
}

/** Adds or replaces a workspace that the user has made or changed. */
export function setWorkspace(workspace: WorkspaceDefinition): void {
  const position = positionOf(workspace.WORKSPACE_ID);
  if (position < 0) workspaces.push(workspace);
  else workspaces[position] = workspace;
}

export function deleteCustomWorkspaceById(workspaceId: string): void {
  const position = positionOf(workspaceId);
  if (position >= 0) workspaces.splice(position, 1);
  const tabs = running.getWorkspaceManager()?.items ?? [];
  const tab = tabs.findIndex(({ itemId }) => itemId === workspaceId);
  if (tab >= 0) tabs.splice(tab, 1);
}

/** The built-in workspace can be opened by its id, but is not in the list. */
export const getWorkSpaceById = (workspaceId: string | null): WorkspaceDefinition | null =>
  [...workspaces, additionalWorkspace].find(({ WORKSPACE_ID }) => WORKSPACE_ID === workspaceId) ??
  null;

export const getSystemWorkspaces = (): string[] =>
  workspaces
    .filter(({ SYSTEM_WORKSPACE_IND }) => SYSTEM_WORKSPACE_IND === 'Y')
    .map(({ WORKSPACE_ID }) => WORKSPACE_ID);

/** Returns the text that the preference dialogs send to the server. */
export const getWorkspacesDetail = (): string =>
  encode(
    workspaces.map((workspace) => ({
      WORKSPACE_ID: workspace.WORKSPACE_ID,
      WORKSPACE_DISPLAY_NM: displayName(workspace),
      SYSTEM_WORKSPACE_IND: workspace.SYSTEM_WORKSPACE_IND,
    })),
  );

/**
 * Returns the index of the workspace among the pages of the app. If there is a landing page, it is
 * the first of them.
 */
export function getWorkspaceIndex(workspaceId: string): number {
  const position = positionOf(workspaceId);
  if (position < 0) return 0;
  const layout = preferences.getLayout();
  const hasLayout = layout !== null && layout !== 'null';
  return position + (hasLayout && applicationLayout.isLandingPageRequired() ? 1 : 0);
}

const positionOf = (workspaceId: string): number =>
  workspaces.findIndex(({ WORKSPACE_ID }) => WORKSPACE_ID === workspaceId);

const displayName = ({ BUNDLE_KEY, WORKSPACE_DISPLAY_NM = '' }: WorkspaceDefinition): string =>
  bundleMarkup(BUNDLE_KEY, WORKSPACE_DISPLAY_NM) || WORKSPACE_DISPLAY_NM;
