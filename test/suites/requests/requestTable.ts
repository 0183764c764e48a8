import type { ViewType } from '#workspace/widgets/viewTypes';

/** What some types of view request, and which sources may add fields to that. */
export interface RequestRow {
  types: ViewType[];
  /** All fields that the view sends when no source adds any. */
  fields: Record<string, string>;
  /** The sources that can add fields. Each overrides those before it. */
  order: string;
  /** The action and the product in the request that business code gets. */
  heard?: string;
  /** The fields that the last source can't change. */
  kept?: Record<string, string | undefined>;
  /** What business code returns replaces all earlier fields. */
  isReplaced?: boolean;
}

const ofWidget = {
  PAGE_CODE_TYPE: 'VDF_CODE',
  INPUT_ACTION: 'INIT_DATA_ACTION',
  WIDGET_ID: 'W1',
};
const quiet = { ...ofWidget, __LISTVIEW_REQUEST: 'Y' };

/** The metadata of the view names a product, but neither a part of it nor a function. */
const product = {
  PRODUCT_NAME: 'P',
  INPUT_PRODUCT: 'P',
  INPUT_SUB_PRODUCT: '',
  INPUT_FUNCTION_CODE: '',
};
const completedProduct = {
  ...product,
  INPUT_SUB_PRODUCT: 'VARNEL',
  INPUT_FUNCTION_CODE: 'VSBLTY',
};
const { INPUT_PRODUCT: _, ...productName } = product;
const { INPUT_PRODUCT: _product, ...completedName } = completedProduct;

const system = { VIEW_ID: 'SYSTEM' };
const shown = { VIEW_ID: 'MINE' };
const screen = { LAYOUT_ID: 'L1', WORKSPACE_ID: 'WS1', forceCallbacks: 'true' };
const ofChart = {
  ...quiet,
  ...completedProduct,
  ...shown,
  ...screen,
  INPUT_PRODUCT_CODE: 'P',
};
const order = { sort: 'NO', dir: 'ASC' };
const firstPage = { start: '0', limit: '45' };

const action = 'INIT_DATA_ACTION';
const unnamed = `${action} undefined`;
const completed = `${action} VARNEL`;

const phonePage = {
  ...firstPage,
  ...order,
  colID: 'NO',
  sortDir: 'ASC',
  sortClass: 'flaticon-up-arrow',
  currentPage: '1',
  previousPage: '1',
  nextPage: '2',
};

const phone: RequestRow[] = [
  {
    types: ['CLASSIC_GRID', 'GROUP', 'PROPERTY'],
    fields: {
      ...quiet,
      ...product,
      ...shown,
      ...{ WORKSPACE_ID: 'WS1', forceCallbacks: 'true' },
      ...firstPage,
      ...order,
      currentPage: '1',
    },
    order: 'code < dates < tools',
    heard: unnamed,
  },
  {
    types: ['LIST', 'PAGING'],
    fields: { ...quiet, ...product, ...shown, ...phonePage },
    order: 'code < dates < tools',
    heard: unnamed,
  },
  {
    types: ['ADVGROUP'],
    fields: {
      ...quiet,
      ...product,
      ...shown,
      ...phonePage,
      DATA_REQ_TYPE: 'GRPDATA',
      GROUP_FILTERS: '',
    },
    order: 'code < dates < tools',
    heard: unnamed,
  },
  {
    types: ['CALENDAR', 'TEMPLATE'],
    fields: { ...quiet, ...product, ...system, start: '0' },
    order: 'dates < code',
    heard: unnamed,
  },
  {
    types: ['ORG', 'TREE'],
    fields: { ...quiet, ...product, ...system },
    order: 'dates < code',
    heard: unnamed,
  },
  {
    types: ['CHART'],
    fields: { ...ofChart, start: '0' },
    order: 'dates < code',
    heard: completed,
  },
  {
    types: ['MAP'],
    fields: { ...ofWidget, ...product, ...shown },
    order: 'dates',
    kept: { INPUT_ACTION: action, INPUT_SUB_PRODUCT: '', WIDGET_ID: 'W1', ...shown },
  },
];

const touch: RequestRow[] = [
  {
    types: ['LIST', 'PAGING', 'ADVGROUP', 'PROPERTY'],
    fields: { ...quiet, ...product, ...system, ...order, start: '0', limit: '5' },
    order: 'code < form < launch < dates',
    heard: unnamed,
    kept: { sort: 'NO' },
  },
  {
    types: ['TEMPLATE'],
    fields: { ...quiet, ...product, ...system, ...order, start: '0' },
    order: 'code < form < launch < dates',
    heard: unnamed,
    kept: { sort: 'NO' },
  },
  {
    types: ['CHART'],
    fields: { ...quiet, ...product, ...system, start: '0' },
    order: 'code < form < launch < dates',
    heard: unnamed,
  },
  {
    types: ['CLASSIC_GRID'],
    fields: { ...quiet, ...product, ...system },
    order: 'code < form < launch < dates',
    heard: unnamed,
  },
  {
    types: ['GROUP'],
    fields: { ...quiet, ...product, ...system, start: '0' },
    order: 'form < launch < dates',
  },
  {
    types: ['ORG', 'TREE'],
    fields: { ...quiet, ...product, ...shown },
    order: 'code',
    heard: unnamed,
  },
  {
    types: ['MAP'],
    fields: { ...ofWidget, ...product, ...shown },
    order: '',
    kept: { INPUT_ACTION: action, INPUT_SUB_PRODUCT: '', WIDGET_ID: 'W1', ...shown },
  },
];

/** Views of web pages send the system's product, whatever their metadata says. */
const ofPage = {
  ...quiet,
  ...{ PRODUCT_NAME: 'VARNEL', INPUT_SUB_PRODUCT: 'VARNEL', INPUT_FUNCTION_CODE: 'VSBLTY' },
  ...shown,
  ...screen,
};
const openFields = { WIDGET_ID: 'W1', ...shown };
const closedFields = {
  __LISTVIEW_REQUEST: 'Y',
  INPUT_ACTION: action,
  INPUT_SUB_PRODUCT: 'VARNEL',
  LAYOUT_ID: 'L1',
  forceCallbacks: 'true',
};
/** Anybody can write a link, so an address can't change what business code has set here. */
const leftToCode = Object.fromEntries(Object.keys(closedFields).map((field) => [field, 'code']));
const askedForFields = 'undefined undefined';

const web: RequestRow[] = [
  {
    types: ['CLASSIC_GRID', 'LIST', 'PAGING', 'ADVGROUP', 'PROPERTY'],
    fields: { ...ofPage, ...order, start: '0', limit: '10' },
    order: 'address < code',
    heard: askedForFields,
  },
  {
    types: ['CAROUSEL', 'GROUP', 'OUTLOOK'],
    fields: { ...ofPage, ...firstPage },
    order: 'address < code',
    heard: askedForFields,
  },
  {
    types: ['SINGLE_ROW_LIST', 'VERTICAL_SCROLLER_LIST'],
    fields: { ...ofPage, start: '0', limit: '3' },
    order: 'address < code',
    heard: askedForFields,
  },
  {
    types: ['BANNERCMP', 'CHART', 'TEMPLATE'],
    fields: { ...ofPage, ...firstPage },
    order: 'code < address',
    heard: askedForFields,
    kept: leftToCode,
  },
  {
    types: ['TILE'],
    fields: { ...ofPage, start: '0', limit: '10' },
    order: 'code < address',
    heard: askedForFields,
    kept: leftToCode,
  },
  {
    types: ['FORM'],
    fields: { ...ofPage, ...firstPage },
    order: 'address',
    kept: closedFields,
  },
  {
    types: ['MAP'],
    fields: { ...ofPage, ...firstPage },
    order: '',
    kept: { ...closedFields, ...openFields },
  },
];

const desktop: RequestRow[] = [
  {
    types: ['CLASSIC_GRID', 'LIST'],
    fields: { ...quiet, ...productName, ...shown, ...screen, ...firstPage, ...order },
    order: 'currency < code < filters < tools',
    heard: unnamed,
  },
  {
    types: ['PAGING', 'ADVGROUP', 'GROUP', 'PROPERTY'],
    fields: { ...quiet, ...productName, ...shown, ...screen, ...order },
    order: 'currency < code < filters < tools',
    heard: unnamed,
  },
  {
    types: ['TREEGRID'],
    fields: { ...quiet, ...productName, ...shown, ...screen },
    order: 'currency < code < filters < tools',
    heard: unnamed,
  },
  {
    types: ['CALENDAR'],
    fields: { ...quiet, ...completedName, ...shown, ...screen },
    order: 'code < filters < tools',
    heard: 'filters VARNEL',
    isReplaced: true,
  },
  {
    types: ['CHART'],
    fields: { ...ofChart, start: '0' },
    order: 'tools < code',
    heard: completed,
  },
  {
    types: ['MAP'],
    fields: { ...quiet, ...completedProduct, ...system, forceCallbacks: 'true' },
    order: 'code < tools',
    heard: completed,
    kept: { __LISTVIEW_REQUEST: 'Y' },
    isReplaced: true,
  },
  {
    types: ['TREE'],
    fields: { ...quiet, ...completedProduct, ...system, forceCallbacks: 'true', node: 'root' },
    order: 'code < tools',
    heard: completed,
    kept: { __LISTVIEW_REQUEST: 'Y' },
    isReplaced: true,
  },
  {
    types: ['TEMPLATE'],
    fields: {
      ...ofWidget,
      ...completedProduct,
      ...system,
      forceCallbacks: 'true',
      __PIGGYBACKREQUEST: 'Y',
    },
    order: 'code < tools',
    heard: completed,
    isReplaced: true,
  },
  {
    types: ['ORG'],
    fields: {
      ...ofWidget,
      ...completedProduct,
      ...{ PRODUCT_NAME: 'VARNEL', INPUT_PRODUCT: 'VARNEL' },
      ...system,
      ...screen,
    },
    order: 'code < tools',
    heard: completed,
    isReplaced: true,
  },
];

export const requestTable = { phone, touch, web, desktop };

/** Requests for records that a view doesn't send for itself. */
export const otherRequests = {
  /** Business code lets the server change the data of a chart. */
  chartAction: {
    ...ofChart,
    CHART_ACTION_CODE: 'TOP',
    ADDL_FILTERS: '{"count":1}',
    FILTER_DATE_FIELD: 'DAY',
  },
  /** A field looks for a record in the list of a widget. */
  lookup: {
    ...ofWidget,
    ...product,
    ...shown,
    ...{ LAYOUT_ID: 'L1', WORKSPACE_ID: 'WS1' },
    ...{ start: '0', limit: '2' },
  },
  /** An older field does the same, without the list's view. */
  olderLookup: { ...ofWidget, LOOKUP_FLAG: 'false' },
};
