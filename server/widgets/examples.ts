/*
 * Builds sample widgets as plain data. `example` derives the ids, title and metadata of a
 * single-view widget from its view type, and `bidList` uses it for the two lists that also appear
 * as tabs of `bidTabs`. The constants must stand above `examples`, which reads them while the
 * module loads. The import from './table' is for types only; a run-time import would close a
 * circle, because that module imports this one.
 */
import { people, peopleColumns } from './people';
import type { Widget, WidgetMetadata } from './table';

/** A widget that shows what one kind of view can do. Its title is a key of the bundle. */
export interface Example extends Widget {
  title: string;
  /** Holds other widgets. */
  isContainer?: boolean;
}

interface ExampleView extends Partial<Widget> {
  /** Fields of `VIEW_MD` beside those of all views. */
  view?: object;
  /** The context menu of its records. */
  menu?: object[];
}

/**
 * `example('MAP')` gives the view id `MAP_EXAMPLE`, the title `LBL_MAP_EXAMPLE` and the widget id
 * `MAP_EXAMPLE_APP`. Both spreads come last: `view` can override a default of `VIEW_MD`, and the
 * remaining parts can replace even the `id`.
 */
const example = (viewType: string, { view, menu = [], ...widget }: ExampleView = {}): Example => {
  const viewId = `${viewType}_EXAMPLE`;
  const title = `LBL_${viewId}`;
  return {
    id: `${viewId}_APP`,
    title,
    metadata: {
      VIEW_MD: {
        VIEW_ID: viewId,
        SYSTEM_VIEW_ID: viewId,
        VIEW_DISPLAY_NM: title,
        FLD_VIEW_TYPE: viewType,
        FLD_BUNDLE_KEY: 'fulfilment',
        FLD_TOOLS_LIST: 'REFRESH,collapse,maximize',
        PRODUCT_CODE: 'VUSER',
        SUB_PRODUCT_CODE: 'VUSER',
        FUNCTION_CODE: 'VSBLTY',
        ...view,
      },
      VIEWS_LIST: [{ VIEW_ID: viewId, VIEW_DISPLAY_NM: title, DEFAULT_VIEW_IND: 'Y' }],
      CONTEXT_MENU_LIST: menu,
    },
    ...widget,
  };
};

/** Metadata writes markup so that it passes through attributes and addresses. */
const written = (markup: string) =>
  markup.replaceAll('<', '&lt;').replaceAll('>', '&gt;').replaceAll('/', '&bsol;');

const offerCards = written(
  `{{#each records}}<section class="vq-card" data-single-click="true" data-row-index="{{@index}}">
<strong>{{buyer}}</strong><br>{{goods}}<br>{{total}}
</section>{{else}}<p>No offers</p>{{/each}}`,
);

/**
 * The keys must match the placeholders of `offerCards`. Totals are finished text, with sign and
 * separators.
 */
const offers = [
  { buyer: 'District Hospital, Nagpur', goods: '40 desk lamps', total: '₹ 31,960.00' },
  { buyer: 'Railway Stores, Pune', goods: '12 office chairs', total: '₹ 58,800.00' },
  { buyer: 'City Library, Nashik', goods: '200 reams of paper', total: '₹ 46,000.00' },
];

/** "DD/MM/YYYY", some days from today. */
function dayFromNow(days: number): string {
  const date = new Date();
  // `setDate` carries over the end of a month: on 30 January, 3 days more means day 33, which
  // becomes 2 February.
  date.setDate(date.getDate() + days);
  // British format puts the day first and pads day and month to two digits.
  return date.toLocaleDateString('en-GB');
}

/**
 * A function, so the offsets count from the day of each call and not from the day the server
 * started.
 */
const deliveryDays = () => [
  { DATE: dayFromNow(0), EVENTS: [{ TEXT: 'Payment for desk lamps due', COLOR: '#b3261e' }] },
  { DATE: dayFromNow(3), EVENTS: [{ TEXT: 'Chairs leave for Pune', COLOR: '#1b7f4b' }] },
  { DATE: dayFromNow(9), EVENTS: [{ TEXT: 'Paper arrives in Nagpur', COLOR: '#14508c' }] },
];

/**
 * One group with two entries. Each id is also its display key: `CALL` becomes `{ menu_id: 'CALL',
 * display_key_nm: 'CALL' }`.
 */
const peopleMenu = [
  {
    child_nodes: ['CALL', 'WRITE'].map((menu_id) => ({ menu_id, display_key_nm: menu_id })),
  },
];

/**
 * Travels as JSON text in the ORG example, so only values that `JSON.stringify` keeps belong here.
 */
const chartSettings = [
  { title: 'NAME', directions: 'top-to-bottom', isSearchable: 'Y', expandIntialy: 'Y' },
];

/**
 * Coordinates are decimal degrees, written as text.
 */
const stores = [
  { LATITUDE: '19.0760', LONGITUDE: '72.8777', ADDRESS: 'Dock Road, Mumbai' },
  { LATITUDE: '28.6139', LONGITUDE: '77.2090', ADDRESS: 'Ring Road, New Delhi' },
  { LATITUDE: '21.1458', LONGITUDE: '79.0882', ADDRESS: 'Wardha Road, Nagpur' },
];

const button = (id: string) => ({
  FLD_BBAR_BTN_ID: id,
  FLD_BTN_DISPLAY_NM: `LBL_${id}`,
  FLD_IS_SYS_BUTTON: 'N',
  FLD_CHANNEL_ID: 'A',
});

const offerButtons = {
  POSITIVE_BUTTONS: [button('ANSWER'), button('COMPARE')],
  NEGATIVE_BUTTONS: [button('DECLINE')],
};

/**
 * The caller's `id` is needed: without it each list would get `TEMPLATE_EXAMPLE_APP`, which the
 * offers example already has. Each string becomes a record such as `{ goods: '25 ceiling fans' }`
 * to suit the placeholder.
 */
const bidList = (id: string, VIEW_DISPLAY_NM: string, goods: string[]) =>
  example('TEMPLATE', {
    id,
    view: {
      VIEW_DISPLAY_NM,
      TEMPLATE_CONFIG: written('{{#each records}}<p>{{goods}}</p>{{/each}}'),
    },
    records: goods.map((one) => ({ goods: one })),
  });

/** They stand inside another widget. */
export const childExamples = [
  bidList('OPEN_BIDS_APP', 'LBL_OPEN_BIDS', ['60 school benches', '8 water coolers']),
  bidList('WON_BIDS_APP', 'LBL_WON_BIDS', ['25 ceiling fans']),
];

/**
 * Written out in full because a container has `MULTI_WIDGET_MD` and `CHILD_WIDGETS` where
 * `example` would put a single view. The tabs are derived from `childExamples`, so their ids match
 * the widgets listed there. The cast holds as long as those children come from `bidList`, which
 * gives them a `VIEW_MD`.
 */
const bidTabs: Example = {
  id: 'TAB_EXAMPLE_APP',
  title: 'LBL_TAB_EXAMPLE',
  isContainer: true,
  metadata: {
    MULTI_WIDGET_MD: {
      WIDGET_ID: 'TAB_EXAMPLE_APP',
      LAYOUT: 'TAB',
      WIDGET_BUNDLE_KEY: 'fulfilment',
      WGT_DISPLAY_NM: 'LBL_TAB_EXAMPLE',
    },
    CHILD_WIDGETS: childExamples.map(({ id, metadata }) => ({
      WIDGET_ID: id,
      CONTAINER_FLAG: 'N',
      WIDGET_BUNDLE_KEY: 'fulfilment',
      VIEWS_LIST: [{ ...(metadata as WidgetMetadata).VIEW_MD, DEFAULT_VIEW_IND: 'Y' }],
    })),
  },
};

/** One widget of each kind. */
export const examples: Example[] = [
  example('TEMPLATE', {
    view: { TEMPLATE_CONFIG: offerCards, FLD_BBAR_BUTTONS: offerButtons },
    records: offers,
  }),
  bidTabs,
  example('CALENDAR', { records: deliveryDays }),
  example('EMPTY'),
  example('IFRAME', { view: { FLD_DATA_SRC_ID: '/market/Terms of delivery' } }),
  example('TREE', {
    view: { FLD_COLUMN_LIST: peopleColumns, FLD_CONTEXT_ACTION_IND: 'Y' },
    menu: peopleMenu,
    records: people,
  }),
  example('ORG', {
    view: { FLD_COLUMN_LIST: peopleColumns, TEMPLATE_ID: 'NONE' },
    records: people,
    additionalData: { JSON_DATA: { JSON_STRING: JSON.stringify(chartSettings) } },
  }),
  example('MAP', { records: stores }),
  example('APP'),
];
