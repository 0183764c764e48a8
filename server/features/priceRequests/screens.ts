/*
 * Builds the lists of price requests, one for each queue, and the list of published prices, and
 * places them in a workspace. Rows are made from the ledger whenever a list is asked for, so a
 * step that changes a request's status also moves it to another list. Phone and desktop use the
 * same widget ids with different columns, and the user's binding decides which set is served.
 */
import { column, container, recordMenu, type Widget, widget } from '../../builders/widgets';
import { layout, workspace } from '../../builders/workspaces';
import { displayTime } from '../../core/indiaTime';
import type { Context } from '../../core/marketplace';
import type { User } from '../../core/sessions/user';
import { bindingSettings } from '../../core/startUp/bindings';
import type { Settings } from '../../core/startUp/preferences';
import { bundle } from './forms';
import { ledgerOf, type PriceRequest, shownData } from './ledger';
import { modelId, priceText } from './priceChange';
import { type Queue, queueStatuses, type Status } from './states';

const plain = { FLD_SORTABLE_IND: 'N', FLD_FILTER_ENABLE_IND: 'N' };

/** The row template reads cells by index, so this order must not change. */
const queueColumns = [
  ...['RM_MODEL_ID', 'RM_MODEL_NAME', 'VERSION', 'RM_MAKER', 'MODEL_DATA', 'RM_SM_REF_NUMBER'],
  ...['RM_SUBMITTED_ON', 'SUMMARY_COLUMNS', 'STATUS'],
].map((id, index) =>
  column(id, id === 'RM_SUBMITTED_ON' ? 'date' : 'string', {
    ...plain,
    FLD_POSITION: String(index + 1),
  }),
);

/**
 * Without a label of its own, a column uses its id as the key of its heading.
 */
const plainColumn = (id: string, label = id, type = 'string') =>
  column(id, type, { ...plain, FLD_COLUMN_DISPLAY_NAME_KEY: label });

/** The desktop has no row template, but columns that users can read. */
const columnsAtDesk = [
  plainColumn('RM_SM_REF_NUMBER', 'REQ_MODELER_REF_NO'),
  plainColumn('PRODUCT'),
  plainColumn('PRICES'),
  plainColumn('REASON'),
  plainColumn('RM_MAKER', 'REQ_MODELER_MAKER_ID'),
  plainColumn('RM_SUBMITTED_ON', 'REQ_MODELER_MAKER_DATE', 'date'),
];

/** The app reads the summary from the first row of each list, so the data consist of one such row. */
function queueRecord(request: PriceRequest, settings: Settings) {
  const { reference, status, version, maker, madeOn, remark } = request;
  const data = shownData(request);
  // The order of these keys is also the order in `SUMMARY_COLUMNS`.
  const lines = {
    PRODUCT: data.PRODUCT,
    PRICES: priceText(data, settings),
    REASON: data.REASON,
    REMARK: remark,
  };
  // Empty values are dropped from the summary row only. A request without a remark has three
  // entries here, while `SUMMARY_COLUMNS` still names all four.
  const row = Object.fromEntries(Object.entries(lines).filter(([, value]) => value));
  // The data are given twice: as JSON with its quotes written as entities,
  // `{&quot;PRICE_CHANGE&quot;:[…]}`, and as separate fields, from which the desktop's columns are
  // filled.
  return {
    RM_MODEL_ID: modelId,
    RM_MODEL_NAME: modelId,
    VERSION: String(version),
    RM_MAKER: maker,
    MODEL_DATA: JSON.stringify({ [modelId]: [row] }).replaceAll('"', '&quot;'),
    RM_SM_REF_NUMBER: reference,
    RM_SUBMITTED_ON: displayTime(madeOn),
    SUMMARY_COLUMNS: Object.keys(lines).join(','),
    STATUS: status,
    ...lines,
  };
}

/**
 * The order of the ledger is kept, so the newest request comes first. The cast is needed because
 * each queue's list has a narrower type than `Status`, and `includes` would not accept the other
 * states.
 */
export const queueRecords = (queue: Queue, context: Context) =>
  ledgerOf(context)
    .requests.filter(({ status }) => (queueStatuses[queue] as Status[]).includes(status))
    .map((request) => queueRecord(request, context.settings));

const listView = {
  FLD_BUNDLE_KEY: bundle,
  INITIAL_RECORDS_COUNT: '10',
  FLD_RECORDS_PER_PAGE: '10',
  FLD_CONTEXT_ACTION_IND: 'Y',
};

const rowTemplate = 'rmActsumRowTempV1';

/** Only the phone draws rows with a template, which lies among those of the framework. */
const templateFolder = `fulfilment/${bindingSettings.phone.setTemplatesPath}`;

const queueList = (queue: Queue, menuIds: string[], columns: object[]) =>
  widget(`RM_ACTSUM_${queue}_APP`, 'PAGING', {
    // Although the columns differ between bindings, the widget needn't be in each sync.
    sync: 'first',
    view: {
      ...listView,
      VIEW_ID: `RM_ACTSUM_${queue}_VIEW`,
      FLD_COLUMN_LIST: columns,
      FLD_CONTEXT_COLUMN: 'N',
      TEMPLATE_ID: rowTemplate,
      TEMPLATE_CONFIG: `${templateFolder}/${rowTemplate}.vqtpl`,
    },
    menu: recordMenu(menuIds),
    // The ledger is read on each call and not when the widget is built, as the widgets are made
    // once for all users.
    records: (_, context) => queueRecords(queue, context),
    additionalData: { UNIQUE_COLUMN: 'RM_SM_REF_NUMBER' },
  });

/**
 * The order of these keys becomes the order of the tabs. The menus follow the states: drafts and
 * rejected requests can be edited or deleted, pending ones decided, and processed ones only
 * viewed.
 */
const queuesWith = (columns: object[]) => ({
  drafts: queueList('DRAFT', ['RM_EDIT_MENU', 'RM_DELETE_MENU'], columns),
  pending: queueList('PENDING', ['RM_APPROVE_MENU'], columns),
  processed: queueList('PROCESSED', ['RM_VIEW_MENU'], columns),
  rejected: queueList('REJECTED', ['RM_EDIT_MENU', 'RM_DELETE_MENU'], columns),
});

export const queues = queuesWith(queueColumns);
/**
 * These have the same ids as the phone's lists, so a user must be given one set or the other,
 * never both.
 */
const queuesAtDesk = queuesWith(columnsAtDesk);

/**
 * The tabs are built from the phone's lists for both bindings; the desktop's lists bear the same
 * ids.
 */
const library = container('RM_ACTSUM_LIB_APP', 'TAB', Object.values(queues), {
  WIDGET_BUNDLE_KEY: bundle,
});

const livePrices = widget(`${modelId}_APP`, 'PAGING', {
  view: {
    ...listView,
    FLD_TOOLS_LIST: 'REFRESH',
    FLD_CONTEXT_COLUMN: 'Y',
    TEMPLATE_ID: 'NONE',
    FLD_COLUMN_LIST: [column('PRODUCT'), column('PRICES', 'string', plain)],
  },
  menu: recordMenu(['EDIT', 'DELETE']),
  // The ledger keeps one price for each product key, which is what lets `PRODUCT` serve as the
  // unique column.
  records: (_, context) =>
    [...ledgerOf(context).live.values()].map((data) => ({
      PRODUCT: data.PRODUCT,
      PRICES: priceText(data, context.settings),
    })),
  additionalData: { UNIQUE_COLUMN: 'PRODUCT' },
});

/**
 * Any binding other than "desktop" gets the lists that are drawn with the row template.
 */
export const widgetsFor = ({ binding }: User): Widget[] => [
  library,
  ...Object.values(binding === 'desktop' ? queuesAtDesk : queues),
  livePrices,
];

/**
 * The queues are not named here, because they are the tabs of the library.
 */
export const requestsWorkspace = workspace('REQUESTS_WS', [
  layout('REQUESTS', [library, livePrices], { LAYOUT_DISPLAY_NM: 'LBL_REQUESTS_WS' }),
]);
