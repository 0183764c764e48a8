import { viewOf } from '../../builders/widgets';
import { layout, slot, workspace } from '../../builders/workspaces';
import type { Context } from '../../core/marketplace';
import { perServer } from '../../core/state';
import { header } from '../../core/transport/envelopes';
import type { Fields } from '../../core/transport/request';
import { RequestFault } from '../../core/transport/requestFault';

interface StoredWidget {
  WIDGET_ID: string;
}

interface StoredLayout {
  PROPORTION: string | number;
  LAYOUT_CATAGORY: string;
  /** The widgets come by column. Only these lists say where a widget stands. */
  CHILD_WIDGETS: Record<string, StoredWidget[]>;
}

/** The app sends this of a workspace that its user has made. */
interface StoredWorkspace {
  WORKSPACE_ID?: string;
  WORKSPACE_DISPLAY_NM: string;
  WORKSPACE_LAYOUT: string;
  SYSTEM_WORKSPACE_IND: string;
  CHILD_LAYOUTS: StoredLayout[];
}

const category = { PRODUCT_CATEGORY: 'SALES', PRODUCT_CATEGORY_DISPLAY_NM: 'Sales' };

/** Offers every view that has a title. The app searches the names as they come, so they are no keys. */
export function appCatalogue(_: Fields, { widgets, texts }: Context) {
  const apps = [...widgets.values()].flatMap((widget) => {
    const name = texts.fulfilment?.[viewOf(widget)?.VIEW_DISPLAY_NM ?? ''];
    return name ? [{ WIDGET_ID: widget.id, WGT_DISPLAY_NM: name, ...category }] : [];
  });
  return {
    ...header,
    WIDGET_META_DATA: Object.fromEntries(apps.map((app) => [app.WIDGET_ID, app])),
    PRODUCT_CATEGORY_WIDGETS_MAP: [
      { PRODUCT_CATEGORY: 'ALL', PRODUCT_CATEGORY_DISPLAY_NM: 'All' },
      category,
    ],
  };
}

function layoutRecord(stored: StoredLayout, id: string, { widgets }: Context) {
  const slots = Object.entries(stored.CHILD_WIDGETS).flatMap(([BLOCK_POSITION, column]) =>
    column.map(({ WIDGET_ID }) =>
      slot(widgets.get(WIDGET_ID) ?? { id: WIDGET_ID }, { BLOCK_POSITION }),
    ),
  );
  return layout(id, slots, {
    LAYOUT_LAYOUT: stored.LAYOUT_CATAGORY,
    LAYOUT_PROPORTION: String(stored.PROPORTION),
  });
}

function readWorkspace(text = ''): StoredWorkspace {
  try {
    return JSON.parse(text);
  } catch {
    throw new RequestFault('JSON_DATA is no workspace');
  }
}

const madeWorkspacesOf = perServer(() => ({ count: 0 }));

/** No id is given twice, not even that of a deleted workspace. */
function newWorkspaceId(context: Context): string {
  const made = madeWorkspacesOf(context);
  made.count += 1;
  return `USER_WS_${made.count}`;
}

/** Keeps the workspace for its user until the server ends. */
export function saveWorkspace({ JSON_DATA }: Fields, context: Context) {
  const { workspaces } = context;
  const { CHILD_LAYOUTS, ...stored } = readWorkspace(JSON_DATA);
  const WORKSPACE_ID = stored.WORKSPACE_ID ?? newWorkspaceId(context);
  const layouts = CHILD_LAYOUTS.map((one, index) =>
    layoutRecord(one, `${WORKSPACE_ID}_${index + 1}`, context),
  );
  const record = workspace(WORKSPACE_ID, layouts, { ...stored, WORKSPACE_ID });
  const index = workspaces.findIndex((one) => one.WORKSPACE_ID === WORKSPACE_ID);
  workspaces.splice(index < 0 ? workspaces.length : index, 1, record);
  return { ...header, REPLY_TYPE: 'SUCCESS', WORKSPACE_ID, WORKSPACE: record };
}

export function deleteWorkspace({ WORKSPACE_ID }: Fields, { workspaces }: Context) {
  const index = workspaces.findIndex((one) => one.WORKSPACE_ID === WORKSPACE_ID);
  if (index < 0) return { REPLY_TYPE: 'ERROR', ERR_MESS: 'There is no such workspace.' };
  workspaces.splice(index, 1);
  return { ...header, REPLY_TYPE: 'SUCCESS' };
}
