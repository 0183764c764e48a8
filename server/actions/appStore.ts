/*
 * Answers the requests by which a user finds widgets and arranges them in workspaces. A workspace
 * arrives as JSON text, is parsed by `readWorkspace`, converted layout by layout in
 * `layoutRecord`, and then kept in the marketplace's `workspaces`. Widget names start from
 * `titleOf`, which returns a text key. Only the catalogue turns that key into the text itself.
 */
import type { Marketplace } from '../marketplace';
import { RequestFault } from '../orders';
import type { Fields } from '../request';
import { standardWorkspaces } from '../scripts/workspaces';
import { header } from './envelopes';
import { ordersWidgetAnswer } from './metadataSync';

interface StoredWidget {
  WIDGET_ID: string;
}

interface StoredLayout {
  PROPORTION: string | number;
  LAYOUT_CATAGORY: string;
  /** By column. Only these lists tell where a widget stands. */
  CHILD_WIDGETS: Record<string, StoredWidget[]>;
}

/** What the app sends of a workspace that its user has made. */
interface StoredWorkspace {
  WORKSPACE_ID?: string;
  WORKSPACE_DISPLAY_NM: string;
  WORKSPACE_LAYOUT: string;
  SYSTEM_WORKSPACE_IND: string;
  CHILD_LAYOUTS: StoredLayout[];
}

const [orders] = standardWorkspaces as [(typeof standardWorkspaces)[0]];
/**
 * The first standard workspace and its first layout supply the fields that a stored workspace does
 * not bring.
 */
const layout = orders.CHILD_LAYOUTS[0] as Record<string, unknown>;

/** The key of the widget's name, for widgets that show one. */
function titleOf(widgetId: string, { widgets }: Marketplace): string | undefined {
  const metadata = widgets.get(widgetId)?.metadata;
  // Metadata has more than one shape, so `in` must find `VIEW_MD` before it is read. An unknown
  // widget, a missing view and an empty name all end as undefined.
  const title = metadata && 'VIEW_MD' in metadata && metadata.VIEW_MD.VIEW_DISPLAY_NM;
  return title ? String(title) : undefined;
}

/** The order list has a head of its own. */
export function baseMetadata({ WIDGET_ID = '' }: Fields, marketplace: Marketplace) {
  const title = titleOf(WIDGET_ID, marketplace);
  if (WIDGET_ID === 'ORDERS_APP' || !title) return ordersWidgetAnswer;
  return { ...ordersWidgetAnswer, WIDGET_HEADER_IND: 'Y', WGT_DISPLAY_NM: title };
}

const category = { PRODUCT_CATEGORY: 'SALES', PRODUCT_CATEGORY_DISPLAY_NM: 'Sales' };

/** The search in the app compares the names as they come, so these are no keys. */

export function appCatalogue(_: Fields, marketplace: Marketplace) {
  // A widget without a title, or whose key has no text in `fulfilment`, returns an empty list
  // here, so `flatMap` leaves it out of the catalogue.
  const apps = [...marketplace.widgets.keys()].flatMap((WIDGET_ID) => {
    const name = marketplace.texts.fulfilment?.[titleOf(WIDGET_ID, marketplace) ?? ''];
    return name ? [{ WIDGET_ID, WGT_DISPLAY_NM: name, ...category }] : [];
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

function layoutRecord(stored: StoredLayout, id: string, marketplace: Marketplace) {
  // Turns the lists by column into one flat list in which each widget names its own column. For
  // example, { 1: [a, b], 2: [c] } becomes a and b with `BLOCK_POSITION` '1' and c with '2'.
  const widgets = Object.entries(stored.CHILD_WIDGETS).flatMap(([BLOCK_POSITION, list]) =>
    list.map((widget) => ({
      ...widget,
      BLOCK_POSITION,
      WGT_TITLE: titleOf(widget.WIDGET_ID, marketplace) ?? '',
      WIDGET_BUNDLE_KEY: 'fulfilment',
      WGT_HEADER_IND: 'Y',
      CONTAINER_FLAG: 'N',
      WI_CHANNEL_ID: 'A',
    })),
  );
  return {
    ...layout,
    LAYOUT_ID: id,
    LAYOUT_LAYOUT: stored.LAYOUT_CATAGORY,
    LAYOUT_PROPORTION: String(stored.PROPORTION),
    CHILD_WIDGETS: widgets,
  };
}

/**
 * A missing field becomes an empty text, which `JSON.parse` rejects, so it ends in the same fault
 * as malformed JSON.
 */
function readWorkspace(text = ''): StoredWorkspace {
  try {
    return JSON.parse(text);
  } catch {
    throw new RequestFault('JSON_DATA is no workspace');
  }
}

/** Keeps the workspace until the server ends. */
export function saveWorkspace({ JSON_DATA }: Fields, marketplace: Marketplace) {
  const { workspaces } = marketplace;
  const { CHILD_LAYOUTS, ...stored } = readWorkspace(JSON_DATA);
  const WORKSPACE_ID = stored.WORKSPACE_ID ?? `USER_WS_${workspaces.length + 1}`;
  // The order of the spreads matters: the stored fields overwrite those of the standard workspace,
  // and the converted layouts replace its layouts. Layout ids count from 1, so a workspace W with
  // two layouts has W_1 and W_2.
  const record = {
    ...orders,
    ...stored,
    WORKSPACE_ID,
    CHILD_LAYOUTS: CHILD_LAYOUTS.map((one, index) =>
      layoutRecord(one, `${WORKSPACE_ID}_${index + 1}`, marketplace),
    ),
  };
  const place = workspaces.findIndex((one) => one.WORKSPACE_ID === WORKSPACE_ID);
  // A known id is replaced where it stands, so the order of the workspaces stays. For a new one,
  // `splice` starts at the end, where it removes nothing and appends.
  workspaces.splice(place < 0 ? workspaces.length : place, 1, record);
  return { ...header, REPLY_TYPE: 'SUCCESS', WORKSPACE_ID, WORKSPACE: record };
}

export function deleteWorkspace({ WORKSPACE_ID }: Fields, { workspaces }: Marketplace) {
  const place = workspaces.findIndex((one) => one.WORKSPACE_ID === WORKSPACE_ID);
  // Must come before `splice`, which would take -1 as the last workspace and remove that one.
  if (place < 0) return { REPLY_TYPE: 'ERROR', ERR_MESS: 'There is no such workspace.' };
  workspaces.splice(place, 1);
  return { ...header, REPLY_TYPE: 'SUCCESS' };
}
