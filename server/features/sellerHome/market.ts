/*
 * Holds the market's sample figures and builds the tiles and charts that show them. `marketTrends`
 * feeds both the app details and the `records` of the widgets, so the two agree. Each chart names
 * one of its trends, and its columns have to use the same keys as the records of that trend. The
 * figures are constant, and only the names of the months depend on the time.
 */
import { forDevice, templateTile } from '../../builders/screenTemplates';
import { widget, xColumn, yColumn } from '../../builders/widgets';
import { isoTime } from '../../core/indiaTime';
import type { User } from '../../core/sessions/user';

const LAKH = 100_000;
/**
 * A crore is 10,000,000, so 21.4 crores become 214,000,000 rupees.
 */
const CRORE = 100 * LAKH;

/**
 * Paired by index with the two lists of values by location, so a new state needs a value at the
 * same place in both.
 */
const states = 'Delhi,Maharashtra,Gujarat,Karnataka,Tamil Nadu,Punjab,Odisha,Kerala'.split(',');

/**
 * Each entry has a name, a value in crores and a number of orders. The entries are in falling
 * order of value, which the value trend relies on, as it doesn't sort. The count trend does, and
 * puts Paper first with 9630.
 */
const categories = [
  ['Computers', 21.4, 5120],
  ['Vehicles', 17.9, 310],
  ['Furniture', 12.6, 7480],
  ['Printers', 9.8, 4260],
  ['Security', 8.1, 940],
  ['Coolers', 6.7, 1830],
  ['Cleaning', 4.9, 1210],
  ['Lighting', 3.2, 6050],
  ['Paper', 1.8, 9630],
  ['Blankets', 0.9, 720],
] as const;

/** Returns the names of the last six months, this one last. */
function lastMonths(now: Date): string[] {
  // Takes year and month from the Indian date, so the list changes at midnight in India, wherever
  // the server runs. In March 2026 the month is 3, and five months back gives the index 3 - 1 - 5
  // = -3, which `Date` resolves to October 2025. Leaving out the day means the first, so no short
  // month is skipped.
  const [year = 0, month = 0] = isoTime(now).split('-').map(Number);
  return [5, 4, 3, 2, 1, 0].map((back) =>
    new Date(year, month - 1 - back).toLocaleString('en-US', { month: 'short' }),
  );
}

/** These charts can't shorten their numbers, so their values are in crores. */
const inCrores = (key: string, names: string[], values: number[]) =>
  values.map((value, index) => ({ [key]: names[index], value }));

/** Returns the market's figures under their names in the app details. */
export const marketTrends = (now: Date) => ({
  sysTxnTrendData: [
    {
      TOTAL_VAL_OF_PRODUCT_ORDERS: String(8420 * LAKH),
      PRODUCT_ORDERS: '41280',
      TOTAL_VAL_OF_SERVICE_ORDERS: String(1930 * LAKH),
      SERVICE_ORDERS: '3165',
    },
  ],
  sysProdTrend: inCrores('txn_date1', lastMonths(now), [11.2, 12.8, 12.1, 14.9, 17.4, 15.8]),
  sysServTrend: inCrores('txn_date1', lastMonths(now), [2.1, 2.6, 3.3, 3.1, 4, 4.2]),
  sysProdLocTrend: inCrores('state_name', states, [19.5, 16.2, 12.4, 10.8, 9.3, 6.6, 5.1, 4.3]),
  sysServLocTrend: inCrores('state_name', states, [5.2, 3.9, 2.4, 2.8, 1.9, 1.3, 0.8, 1]),
  sysCatgTop10ValueTrend: categories.map(([category_name, value]) => ({
    category_name,
    value: Math.round(value * CRORE),
  })),
  sysCatgTop10CountTrend: categories
    .map(([category_name, , value]) => ({ category_name, value }))
    .sort((one, other) => other.value - one.value),
});

/**
 * Makes a misspelt trend name a type error in `chart`.
 */
type Trend = keyof ReturnType<typeof marketTrends>;

const month = xColumn('txn_date1', 'Month');
const state = xColumn('state_name', 'State');
const category = xColumn('category_name', 'Category');
const crores = yColumn('value', 'Order value (₹ crore)');
/**
 * Reads the same key as `crores`, but for the category trend, whose values are already in full
 * rupees.
 */
const orderValue = yColumn('value', 'Order value (₹)');

/** The app draws these charts from its details. It only requests the records in order to customize them. */
const chart = (id: string, trend: Trend, type: string, columns: object[]) =>
  widget(id, 'CHART', {
    view: {
      VIEW_DISPLAY_NM: `LBL_${id}`,
      FLD_CHART_TYPE: type,
      FLD_COLUMN_LIST: columns,
      FLD_TOOLS_LIST: 'maximize,gear',
    },
    records: (_, { now }) => marketTrends(now())[trend],
  });

/**
 * The figures of the transaction tile are a list themselves, and the extra brackets make that
 * whole list its one record.
 */
export const marketTiles = (user: User) => [
  templateTile(
    'PROD_TRANSACTION_VQTPL_APP',
    forDevice(user, 'prod_transaction', 'prod_transaction_mobile'),
    { records: (_, { now }) => [marketTrends(now()).sysTxnTrendData] },
  ),
  chart('LAST_SIX_MONTH_TREND__PROD_APP', 'sysProdTrend', 'COLUMN2D', [month, crores]),
  chart('LAST_SIX_MONTH_TREND__SERVICE_APP', 'sysServTrend', 'COLUMN2D', [month, crores]),
  chart('LOCATION_WISE_TRANSACTIONS_PROD_APP', 'sysProdLocTrend', 'COLUMN2D', [state, crores]),
  chart('LOCATION_WISE_TRANSACTIONS_SERVICE_APP', 'sysServLocTrend', 'COLUMN2D', [state, crores]),
  chart('TOTAL_VAL_OF_ORDERS_APP', 'sysCatgTop10ValueTrend', 'BAR2D', [category, orderValue]),
  chart('TOP_TEN_CATEGORY_WISE_VOLUME_APP', 'sysCatgTop10CountTrend', 'BAR2D', [
    category,
    yColumn('value', 'Orders'),
  ]),
];
