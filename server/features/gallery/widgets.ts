/*
 * Builds the gallery's example widgets together with their sample data. One helper derives the
 * ids, title and tools from the type of view, and a second builds on it for the short lists of
 * goods that the containers hold. The lists must be defined before the array of examples, which
 * reads them as the module loads. Records that depend on the day or on the user's settings are
 * given as functions, the others as plain arrays.
 */
import {
  button,
  child,
  container,
  inlineTemplate,
  recordMenu,
  type WidgetParts,
  widget,
} from '../../builders/widgets';
import { inRupees } from '../orders/records/money';
import { people, peopleColumns } from './people';

/** Builds a widget that shows the features of one type of view. */
const example = (viewType: string, { view, ...parts }: WidgetParts = {}) =>
  widget(`${viewType}_EXAMPLE_APP`, viewType, {
    ...parts,
    view: {
      VIEW_ID: `${viewType}_EXAMPLE`,
      VIEW_DISPLAY_NM: `LBL_${viewType}_EXAMPLE`,
      FLD_TOOLS_LIST: 'REFRESH,collapse,maximize',
      ...view,
    },
  });

/**
 * The else branch draws the text for an empty list. The bdi elements keep goods and amounts from
 * being reordered in a right-to-left page.
 */
const offerCards = inlineTemplate(
  `{{#each records}}<section class="vq-card" data-single-click="true" data-row-index="{{@index}}">
<strong>{{buyer}}</strong><br><bdi>{{goods}}</bdi><br><bdi>{{total}}</bdi>
</section>{{else}}<p>No offers</p>{{/each}}`,
);

/**
 * Totals stay numbers here and are formatted only when the records are asked for. The gallery's
 * script answers COMPARE by saying that the office chairs are worth most, so 58800 has to remain
 * the highest total.
 */
const offers = [
  { buyer: 'District Hospital, Nagpur', goods: '40 desk lamps', total: 31960 },
  { buyer: 'Railway Stores, Pune', goods: '12 office chairs', total: 58800 },
  { buyer: 'City Library, Nashik', goods: '200 reams of paper', total: 46000 },
];

/** Bindings read the day from different fields, and react differently to a tap on it. */
function deliveryDay(days: number, TEXT: string, COLOR: string) {
  const date = new Date();
  // A day past the end of the month rolls over: 30 June plus 3 gives 3 July.
  date.setDate(date.getDate() + days);
  // The two locales are chosen for their order of parts: 5 June 2026 is 05/06/2026 in en-GB and
  // 2026-06-05 in sv-SE.
  return {
    DATE: date.toLocaleDateString('en-GB'),
    EVENTS: [{ TEXT, COLOR }],
    holiday_date: date.toLocaleDateString('sv-SE'),
    description: TEXT,
  };
}

/**
 * As a function, this counts the days from the moment it is called. A constant would keep the day
 * on which the server started.
 */
const deliveryDays = () => [
  deliveryDay(0, 'Payment for desk lamps due', '#b3261e'),
  deliveryDay(3, 'Chairs leave for Pune', '#1b7f4b'),
  deliveryDay(9, 'Paper arrives in Nagpur', '#14508c'),
];

/**
 * Sent as a JSON string in the additional data of the ORG example. The title NAME is a field of
 * each person's data.
 */
const chartSettings = [
  { title: 'NAME', directions: 'top-to-bottom', isSearchable: 'Y', expandIntialy: 'Y' },
];

const stores = [
  { LATITUDE: '19.0760', LONGITUDE: '72.8777', ADDRESS: 'Dock Road, Mumbai' },
  { LATITUDE: '28.6139', LONGITUDE: '77.2090', ADDRESS: 'Ring Road, New Delhi' },
  { LATITUDE: '21.1458', LONGITUDE: '79.0882', ADDRESS: 'Wardha Road, Nagpur' },
];

/**
 * The script's click handler looks up its message by these ids, so a new button also needs an
 * answer there.
 */
const offerButtons = {
  POSITIVE_BUTTONS: [button('ANSWER'), button('COMPARE')],
  NEGATIVE_BUTTONS: [button('DECLINE')],
};

/**
 * The id comes after the spread to replace TEMPLATE_EXAMPLE_APP, which the helper sets. In the
 * other order all these lists would share that id, and their desktop templates, which are found by
 * widget id, could not be told apart.
 */
const goodsList = (id: string, VIEW_DISPLAY_NM: string, goods: string[]) => ({
  ...example('TEMPLATE', {
    view: {
      VIEW_ID: `${id}_VIEW`,
      VIEW_DISPLAY_NM,
      TEMPLATE_CONFIG: inlineTemplate('{{#each records}}<p>{{goods}}</p>{{/each}}'),
    },
    records: goods.map((one) => ({ goods: one })),
  }),
  id,
});

/** These widgets are shown inside a container. */
export const bidLists = [
  goodsList('OPEN_BIDS_APP', 'LBL_OPEN_BIDS', ['60 school benches', '8 water coolers']),
  goodsList('WON_BIDS_APP', 'LBL_WON_BIDS', ['25 ceiling fans']),
];

/** On a wide screen these stand side by side, with the last one below. */
export const stockLists = [
  goodsList('LOW_STOCK_APP', 'LBL_LOW_STOCK', ['Desk lamps', 'Water coolers']),
  goodsList('IN_STOCK_APP', 'LBL_IN_STOCK', ['Office chairs', 'School benches', 'Reams of paper']),
  goodsList('ON_ORDER_APP', 'LBL_ON_ORDER', ['Ceiling fans']),
  goodsList('SOLD_OUT_APP', 'LBL_SOLD_OUT', ['Steel cupboards']),
];

/** The gallery has one widget for each type of view. */
export const widgetExamples = [
  example('TEMPLATE', {
    view: { TEMPLATE_CONFIG: offerCards, FLD_BBAR_BUTTONS: offerButtons },
    // Each offer is copied with its total as text, so the shared offers keep their numbers and the
    // next user's settings apply to them afresh.
    records: (_, { settings }) =>
      offers.map((offer) => ({ ...offer, total: inRupees(offer.total, settings) })),
  }),
  container('TAB_EXAMPLE_APP', 'TAB', bidLists, { WGT_DISPLAY_NM: 'LBL_TAB_EXAMPLE' }),
  container(
    'EXPLORER_EXAMPLE_APP',
    'EXPLORER',
    stockLists.map((one, index) => child(one, { POSITION: String(index + 1) })),
    { WGT_DISPLAY_NM: 'LBL_EXPLORER_EXAMPLE' },
  ),
  example('CALENDAR', { records: deliveryDays }),
  example('EMPTY'),
  example('IFRAME', { view: { FLD_DATA_SRC_ID: '/market/Terms of delivery' } }),
  example('TREE', {
    // A tree joins the values of several columns with an underscore.
    view: { FLD_COLUMN_LIST: peopleColumns.slice(0, 1), FLD_CONTEXT_ACTION_IND: 'Y' },
    menu: recordMenu(['CALL', 'WRITE']),
    records: people,
  }),
  example('ORG', {
    view: { FLD_COLUMN_LIST: peopleColumns, TEMPLATE_ID: 'NONE' },
    records: people,
    additionalData: { JSON_DATA: { JSON_STRING: JSON.stringify(chartSettings) } },
  }),
  example('MAP', { records: stores }),
  // The apps are loaded with the session, so there is nothing to refresh.
  example('APP', { view: { FLD_TOOLS_LIST: 'collapse,maximize' } }),
];
