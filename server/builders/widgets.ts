import type { Texts } from '../core/feature';
import type { Context } from '../core/marketplace';
import type { Synced } from '../core/sync/metadataSync';
import type { Fields } from '../core/transport/request';
import type { Form } from './forms';

/** The fields of `VIEW_MD`, which describe how to draw a view. */
export interface View {
  VIEW_ID?: string;
  VIEW_DISPLAY_NM?: string;
  [field: string]: unknown;
}

/** The app reads this as `response.value` when it asks how to draw a widget. */
export interface WidgetMetadata {
  VIEW_MD: View;
  VIEW_ADDL_MD?: object;
  VIEWS_LIST: object[];
  CONTEXT_MENU_LIST: object[];
  ACC_GROUP_LIST?: AccountGroup[];
}

/** A group of accounts. A view can be limited to the records of some groups, and the id "-1" means all. */
export interface AccountGroup {
  ACC_GR_ID: string;
  ACC_GR_NAME: string;
}

/** The app reads this for a widget that holds others. */
export interface ContainerMetadata {
  MULTI_WIDGET_MD: { WGT_DISPLAY_NM: string; [field: string]: unknown };
  CHILD_WIDGETS: { WIDGET_ID: string; [field: string]: unknown }[];
}

export interface Widget extends Synced {
  id: string;
  /** A widget without metadata only serves records. */
  metadata?: WidgetMetadata | ContainerMetadata;
  /** With false, users see the widget, but not its content. */
  isEntitled?: boolean;
  /** The records, or a function that returns them for each request. */
  records?: object[] | ((fields: Fields, context: Context) => object[]);
  /** The columns whose filters the records function applies itself. */
  ownFilters?: string[];
  /** Fields that are sent with the records in `ADDITIONAL_DATA`. A function returns them for each request. */
  additionalData?: object | ((fields: Fields, context: Context) => object);
  /** These fields override the base metadata that the widget's title gives. */
  base?: Record<string, unknown>;
}

export interface WidgetParts extends Omit<Widget, 'id' | 'metadata'> {
  /** These fields override the standard ones of `VIEW_MD`. */
  view?: View;
  /** The header offers these views. The default is the widget's one view. */
  views?: object[];
  /** The widget's records have this context menu. */
  menu?: object[];
  accountGroups?: AccountGroup[];
}

const flag = (isOn: boolean) => (isOn ? 'Y' : 'N');

/** Builds the entry of a system view in a list of views. */
const systemView = (view: View, isEntitled = true) => ({
  ...view,
  OD_USER_NO: '-1',
  OD_GCIF: '-1',
  IS_ENTITLED: flag(isEntitled),
});

/** Builds a widget with one view. The view has the widget's id, unless it names its own. */
export function widget(id: string, viewType: string, parts: WidgetParts = {}) {
  const { view = {}, views, menu = [], accountGroups, ...others } = parts;
  const { VIEW_ID = id, VIEW_DISPLAY_NM = VIEW_ID } = view;
  const name = { VIEW_ID, VIEW_DISPLAY_NM, DEFAULT_VIEW_IND: 'Y' };
  const metadata: WidgetMetadata = {
    VIEW_MD: {
      ...name,
      SYSTEM_VIEW_ID: VIEW_ID,
      FLD_VIEW_TYPE: viewType,
      FLD_BUNDLE_KEY: 'fulfilment',
      PRODUCT_CODE: 'VUSER',
      SUB_PRODUCT_CODE: 'VUSER',
      FUNCTION_CODE: 'VSBLTY',
      ...view,
    },
    VIEW_ADDL_MD: {},
    VIEWS_LIST: views ?? [systemView(name, others.isEntitled)],
    CONTEXT_MENU_LIST: menu,
    ...(accountGroups && { ACC_GROUP_LIST: accountGroups }),
  };
  return { id, metadata, ...others } satisfies Widget;
}

/** Builds a widget that shows a form under the form's title. Declare the form, too. */
export const formWidget = (id: string, { definition, sync }: Form, view: View = {}) =>
  widget(id, 'FORM', {
    sync,
    base: { BUNDLE_KEY: definition.bundleKey },
    view: {
      VIEW_DISPLAY_NM: `LBL_${definition.formId}`,
      FLD_BUNDLE_KEY: definition.bundleKey,
      FLD_DATA_SRC_ID: definition.formId,
      FLD_TOOLS_LIST: '',
      ...view,
    },
  });

/** Builds the context menu of a widget's records. An entry's id is the key of its label. */
export const recordMenu = (ids: string[], fields = {}) => [
  {
    child_nodes: ids.map((menu_id) => ({
      menu_id,
      display_key_nm: menu_id,
      context_type: 'MENU',
      container_flag: 'N',
      ...fields,
    })),
  },
];

/** Builds the services for a widget's records. Another widget of the layout shows them. */
export const recordApps = (appWidgetId: string, ids: string[]) =>
  recordMenu(ids, { context_type: 'APP', context_app_widget_id: appWidgetId });

/** Builds the entry of a widget inside another one. The name comes from its views. */
export const child = (one: Widget, fields = {}) => ({
  WIDGET_ID: one.id,
  IS_ENTITLED: flag(one.isEntitled !== false),
  CONTAINER_FLAG: flag(holdsWidgets(one)),
  ...(holdsWidgets(one) && { WIDGET_DISPLAY_NM: titleOf(one) }),
  WIDGET_BUNDLE_KEY: viewOf(one)?.FLD_BUNDLE_KEY ?? 'fulfilment',
  WGT_HEADER_IND: one.base?.WIDGET_HEADER_IND ?? 'Y',
  VIEWS_LIST: [viewOf(one) ?? []].flat().map((view) => systemView(view, one.isEntitled)),
  ...fields,
});

type Child = ReturnType<typeof child>;

/**
 * Builds a widget that holds others in a layout such as "TAB". Declare the children, too. For a child that needs
 * other fields, pass its entry.
 */
export function container(id: string, kind: string, children: (Widget | Child)[], fields = {}) {
  const metadata: ContainerMetadata = {
    MULTI_WIDGET_MD: {
      WIDGET_ID: id,
      LAYOUT: kind,
      WIDGET_BUNDLE_KEY: 'fulfilment',
      WGT_DISPLAY_NM: id,
      ...fields,
    },
    CHILD_WIDGETS: children.map((one) => ('WIDGET_ID' in one ? one : child(one))),
  };
  return { id, metadata } satisfies Widget;
}

/** Builds a column that is shown, and that the user can sort and filter by. */
export const column = (id: string, type = 'string', fields = {}) => ({
  FLD_COLUMN_ID: id,
  FLD_COLUMN_DISPLAY_NAME_KEY: id,
  FLD_DATA_TYPE: type,
  FLD_VISIBLE_IND: 'Y',
  FLD_SORTABLE_IND: 'Y',
  FLD_FILTER_ENABLE_IND: 'Y',
  FLD_PRIORITY: '1',
  FLD_CHANNEL_ID: 'A',
  ...fields,
});

/** Builds the column with the categories of a chart. Charts show names as they are. */
export const xColumn = (id: string, name = id, type = 'string') =>
  column(id, type, { FLD_COLUMN_DISPLAY_NAME_KEY: name, FLD_X_SERIES_IND: 'Y' });

/** Builds a column that gives a chart a series. */
export const yColumn = (id: string, name = id, fields = {}) =>
  column(id, 'float', { FLD_COLUMN_DISPLAY_NAME_KEY: name, FLD_Y_SERIES_IND: 'Y', ...fields });

/** Builds a button of a widget's bottom bar. */
export const button = (id: string, fields = {}) => ({
  FLD_BBAR_BTN_ID: id,
  FLD_BTN_DISPLAY_NM: `LBL_${id}`,
  FLD_IS_SYS_BUTTON: 'N',
  FLD_CHANNEL_ID: 'A',
  ...fields,
});

/** Encodes a template as `TEMPLATE_CONFIG` carries it. */
export const inlineTemplate = (markup: string) =>
  markup.replaceAll('<', '&lt;').replaceAll('>', '&gt;').replaceAll('/', '&bsol;');

export const viewOf = ({ metadata }: Widget): View | undefined =>
  metadata && 'VIEW_MD' in metadata ? metadata.VIEW_MD : undefined;

export const holdsWidgets = ({ metadata }: Widget): boolean =>
  metadata !== undefined && 'CHILD_WIDGETS' in metadata;

/** Returns the widget's title or its key in the bundle. */
export const titleOf = ({ metadata }: Widget): string | undefined =>
  metadata &&
  ('VIEW_MD' in metadata
    ? metadata.VIEW_MD.VIEW_DISPLAY_NM
    : metadata.MULTI_WIDGET_MD.WGT_DISPLAY_NM);

export const bundleOf = ({ metadata }: Widget): string =>
  String(
    (metadata &&
      ('VIEW_MD' in metadata
        ? metadata.VIEW_MD.FLD_BUNDLE_KEY
        : metadata.MULTI_WIDGET_MD.WIDGET_BUNDLE_KEY)) ??
      'fulfilment',
  );

/** Returns the title as users read it. */
export function nameOf(widget: Widget, texts: Texts): string {
  const title = titleOf(widget) ?? '';
  return texts[bundleOf(widget)]?.[title] ?? title;
}
