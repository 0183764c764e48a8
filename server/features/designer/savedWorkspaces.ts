import { layout, slot, type Workspace, workspace, workspaceName } from '../../builders/workspaces';
import type { Context } from '../../core/marketplace';
import { perServer } from '../../core/state';
import { header } from '../../core/transport/envelopes';
import { objectInField } from '../../core/transport/jsonField';
import type { Fields } from '../../core/transport/request';
import { isOlder, olderReason, versionOf } from '../../core/versions';

interface StoredWidget {
  WIDGET_ID: string;
}

interface StoredLayout {
  PROPORTION: string | number;
  LAYOUT_CATAGORY: string;
  /** A layout of several has a name, or the key of its text in that bundle. */
  LAYOUT_DISPLAY_NM?: string;
  BUNDLE_KEY?: string;
  /** The widgets by column. Only these lists say in which column a widget is. */
  CHILD_WIDGETS: Record<string, StoredWidget[]>;
}

/** A workspace that a user has made, as the app sends it. */
interface StoredWorkspace {
  WORKSPACE_ID?: string;
  WORKSPACE_DISPLAY_NM: string;
  WORKSPACE_LAYOUT: string;
  CHILD_LAYOUTS: StoredLayout[];
  /** The version that the user has changed. */
  VERSION?: string;
}

function layoutRecord(stored: StoredLayout, id: string, { widgets }: Context) {
  const slots = Object.entries(stored.CHILD_WIDGETS).flatMap(([BLOCK_POSITION, column]) =>
    column.map(({ WIDGET_ID }) =>
      slot(widgets.get(WIDGET_ID) ?? { id: WIDGET_ID }, { BLOCK_POSITION }),
    ),
  );
  return layout(id, slots, {
    LAYOUT_LAYOUT: stored.LAYOUT_CATAGORY,
    // A single column has the whole width, although the app sends slightly less.
    LAYOUT_PROPORTION: stored.LAYOUT_CATAGORY === 'STACK' ? '' : String(stored.PROPORTION),
    ...(stored.LAYOUT_DISPLAY_NM && {
      LAYOUT_DISPLAY_NM: stored.LAYOUT_DISPLAY_NM,
      LD_BUNDLE_KEY: stored.BUNDLE_KEY ?? '',
    }),
  });
}

const madeWorkspacesOf = perServer(() => ({ count: 0 }));

/** Returns an id that was never used before, not even by a deleted workspace. */
function newWorkspaceId(context: Context): string {
  const made = madeWorkspacesOf(context);
  made.count += 1;
  return `USER_WS_${made.count}`;
}

const refused = (message: string) => ({
  success: 'false',
  REPLY_TYPE: 'ERROR',
  ERR_MESS: message,
});

/** Refuses the user's input. Some bindings read the list, and others the message. */
const invalid = (message: string) => ({
  ...refused(message),
  response: { VALIDATION_ERROR: [message] },
});

const unknown = refused('There is no such workspace.');

const comparable = (name: string) => name.trim().toLowerCase();

const isNamed = (name: string, one: Workspace, { texts }: Context) =>
  comparable(workspaceName(one, texts)) === comparable(name);

const withVersion = (one: Workspace) => ({ ...one, ...versionOf(one) });

/** Stores the workspace for its user until the server stops. */
export function saveWorkspace(fields: Fields, context: Context) {
  const { workspaces } = context;
  const sent = objectInField<StoredWorkspace>(fields, 'JSON_DATA');
  const { CHILD_LAYOUTS = [], VERSION: version, ...stored } = sent;
  const { WORKSPACE_DISPLAY_NM: name } = stored;
  const index = workspaces.findIndex((one) => one.WORKSPACE_ID === stored.WORKSPACE_ID);
  const isNew = !stored.WORKSPACE_ID;
  if (!isNew && index < 0) return unknown;
  if (!name?.trim()) return invalid('Give the workspace a name.');
  const hasWidgets = CHILD_LAYOUTS.some((one) => Object.values(one.CHILD_WIDGETS).flat().length);
  if (!hasWidgets) return invalid('Put at least one widget into the workspace.');
  if (isNew && workspaces.some((one) => isNamed(name, one, context))) {
    return refused(`You have a workspace "${name}" already.`);
  }

  const WORKSPACE_ID = stored.WORKSPACE_ID || newWorkspaceId(context);
  const layouts = CHILD_LAYOUTS.map((one, position) => ({
    ...layoutRecord(one, `${WORKSPACE_ID}_${position + 1}`, context),
    POSITION: String(position + 1),
  }));
  const earlier = workspaces[index];
  const record = workspace(WORKSPACE_ID, layouts, {
    ...stored,
    WORKSPACE_ID,
    SYSTEM_WORKSPACE_IND: earlier?.SYSTEM_WORKSPACE_IND ?? 'N',
    // A name that the user has typed is never a key.
    BUNDLE_KEY: earlier?.BUNDLE_KEY ?? '',
  });
  // The app needs the newer workspace, since it has loaded them all at its start.
  if (earlier && isOlder({ version, stored: earlier, next: record })) {
    return { ...refused(olderReason('The workspace')), WORKSPACE: withVersion(earlier) };
  }
  workspaces.splice(isNew ? workspaces.length : index, 1, record);
  return { ...header, REPLY_TYPE: 'SUCCESS', WORKSPACE_ID, WORKSPACE: withVersion(record) };
}

export function deleteWorkspace({ WORKSPACE_ID }: Fields, { workspaces }: Context) {
  const index = workspaces.findIndex((one) => one.WORKSPACE_ID === WORKSPACE_ID);
  if (index < 0) return unknown;
  if (workspaces[index]?.SYSTEM_WORKSPACE_IND !== 'N') {
    return refused('A workspace of the marketplace stays.');
  }
  workspaces.splice(index, 1);
  return { ...header, REPLY_TYPE: 'SUCCESS' };
}
