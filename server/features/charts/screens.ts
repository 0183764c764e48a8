/*
 * Describes the seller's charts as widgets and arranges them in three layouts, with two charts in
 * each. The function chart joins a type, columns and a function from figures.ts into a widget,
 * which computes its rows from the user's orders at each request. Which charts a user gets depends
 * on the binding: chartsFor picks the widgets and chartsWorkspaceFor the slots, and the two have
 * to agree, or a slot would name a widget that isn't served.
 */
import {
  column,
  type Widget,
  type WidgetParts,
  widget,
  xColumn,
  yColumn,
} from '../../builders/widgets';
import { layout, slot, workspace } from '../../builders/workspaces';
import type { User } from '../../core/sessions/user';
import type { Fields } from '../../core/transport/request';
import type { Order } from '../orders/records/order';
import { ordersOf } from '../orders/state';
import {
  ordersByStage,
  orderValues,
  paidShare,
  salesByCity,
  salesByMonth,
  valueAndCount,
} from './figures';

/**
 * What differs from chart to chart. The rest is filled in by the function chart.
 */
interface ChartParts extends Pick<WidgetParts, 'additionalData' | 'sync'> {
  type: string;
  /**
   * The types to which the user can switch, separated by commas.
   */
  otherTypes: string;
  columns: object[];
  /**
   * The keys of the returned rows have to match the ids of the columns.
   */
  figures(orders: Order[]): object[];
  /**
   * Replaces the usual tools instead of adding to them, so a caller who wants both must repeat
   * those.
   */
  tools?: string;
}

const usualTools = 'refresh,collapse,maximize,gear';

/**
 * The ids all come from the name: PAID_SHARE gives PAID_SHARE_APP, PAID_SHARE_VIEW and the text
 * key LBL_PAID_SHARE_APP.
 */
const chart = (name: string, { figures, additionalData, sync, ...parts }: ChartParts) =>
  widget(`${name}_APP`, 'CHART', {
    view: {
      VIEW_ID: `${name}_VIEW`,
      VIEW_DISPLAY_NM: `LBL_${name}_APP`,
      FLD_CHART_TYPE: parts.type,
      FLD_SWITCHING_CHARTS: parts.otherTypes,
      FLD_COLUMN_LIST: parts.columns,
      FLD_TOOLS_LIST: parts.tools ?? usualTools,
    },
    // Runs at each request, so a declined order is gone from the sales as soon as the chart is
    // loaded again.
    records: (_, context) => figures(ordersOf(context).all),
    additionalData,
    sync,
  });

/**
 * Shared by the charts that show money. Those that differ spread it first and then override single
 * properties.
 */
const rupees = {
  numberPrefix: '₹',
  formatNumberScale: '1',
  numberScaleUnit: ' K, L, Cr',
  decimals: '1',
  forceDecimals: '0',
};

const month = xColumn('MONTH', 'Month');
const value = yColumn('VALUE', 'Order value');
/**
 * For columns that are on neither axis and only add text to a row.
 */
const textColumn = (id: string, name: string) =>
  column(id, 'string', { FLD_COLUMN_DISPLAY_NAME_KEY: name });

/** A reference line only shows in the view that it names, which may be a saved one. */
const referenceLine = ({ VIEW_ID }: Fields, name: string, position: number) => ({
  VIEW_ID,
  CUSTOM_LABEL_POSITION: String(position),
  COLOR_CODE: '9a5b00',
  REFLINE_TEXT: name,
  REFLINE_VALUE: name,
});

const salesByCityWith = (tools: string) =>
  chart('SALES_BY_CITY', {
    type: 'COLUMN2D',
    otherTypes: 'PIE2D,AREA2D,LINE,BAR2D',
    columns: [xColumn('CITY', 'City'), value],
    figures: salesByCity,
    tools: `${usualTools},${tools}`,
    // A function, because the reference line needs the VIEW_ID of the request at hand.
    additionalData: (fields: Fields) => ({
      chartProperties: rupees,
      CHART_ADDITIONAL_PROPERTIES: [referenceLine(fields, 'Target', 500000)],
    }),
    // If users can save views, the device requests the widget anew, so later syncs needn't send it.
    sync: 'first',
  });

export const cities = salesByCityWith('pdf');
/**
 * Has the same widget id as the one above, so the two must not be in one list, and the slot made
 * for cities fits both.
 */
const citiesAtDesk = salesByCityWith('help,excel,pdf,csv,print,showAsToolbar');

/**
 * The figures are counts, hence no decimals.
 */
export const stages = chart('ORDERS_BY_STAGE', {
  type: 'DOUGHNUT2D',
  otherTypes: 'PYRAMID,FUNNEL,PIE2D',
  columns: [xColumn('STAGE', 'Stage'), yColumn('ORDERS', 'Orders')],
  figures: ordersByStage,
  additionalData: { chartProperties: { decimals: '0', pieRadius: '240' } },
});

const offerings = chart('SALES_BY_MONTH', {
  type: 'MSCOLUMN2D',
  otherTypes: 'PIE2D,MSLINE,STACKEDCOLUMN2D',
  columns: [month, yColumn('GOODS', 'Goods'), yColumn('SERVICES', 'Services')],
  figures: salesByMonth,
  additionalData: { chartProperties: { ...rupees, pieRadius: '240' } },
});

/**
 * Marked for the second axis, because a few orders would vanish beside values in rupees.
 */
const orderCount = yColumn('ORDERS', 'Orders', { FLD_SECONDARY_IND: 'Y' });

const note = {
  type: 'text',
  id: 'openMonth',
  text: 'The last month is still open',
  hposition: 'left',
  vposition: 'top',
};

/**
 * Two scales share this chart, so the rupee sign is taken out of the common properties again. The
 * note is passed as JSON within a string, and therefore stringified by itself.
 */
const valuesAndCounts = chart('VALUE_AND_COUNT', {
  type: 'MSCOMBIDY2D',
  otherTypes: 'COLUMN2D,SCROLLCOMBIDY2D',
  columns: [month, value, orderCount],
  figures: valueAndCount,
  additionalData: {
    chartProperties: { ...rupees, numberPrefix: '', sFormatNumberScale: '0', showValues: '0' },
    JSON_DATA: { CONFIG_TYPE: 'ANNOTATION', JSON_STRING: JSON.stringify([note]) },
  },
});

/** A web page has no second axis, and beside the values the numbers of orders would be too small to see. */
const countsByMonth = chart('ORDERS_BY_MONTH', {
  type: 'COLUMN2D',
  otherTypes: 'LINE',
  columns: [month, orderCount],
  figures: valueAndCount,
  additionalData: { chartProperties: { decimals: '0' } },
});

/**
 * A gauge shows a single number, and paidShare returns one row, or none while there are no sales.
 * The share is already in per cent, so the suffix is just appended.
 */
const paid = chart('PAID_SHARE', {
  type: 'ANGULARGAUGE',
  otherTypes: 'HLINEARGAUGE',
  columns: [xColumn('PAYMENTS', 'Payments'), yColumn('SHARE', 'Share in per cent')],
  figures: paidShare,
  additionalData: (fields: Fields) => ({
    chartProperties: { numberSuffix: '%', decimals: '1', gaugeInnerRadius: '140' },
    CHART_ADDITIONAL_PROPERTIES: [referenceLine(fields, 'Goal', 90)],
  }),
});

/**
 * Shows single orders, whose number can grow long, in a type that scrolls.
 */
const orders = chart('ORDER_VALUES', {
  type: 'SCROLLCOLUMN2D',
  otherTypes: 'PIE2D,SCROLLAREA2D,SCROLLLINE2D',
  columns: [
    xColumn('ORDER', 'Order'),
    textColumn('CITY', 'City'),
    textColumn('OFFERING', 'Offering'),
    value,
  ],
  figures: orderValues,
  additionalData: { chartProperties: rupees },
});

/**
 * The cities have to stay first, because chartsFor replaces the first entry on the desktop.
 */
export const chartWidgets = [cities, stages, offerings, valuesAndCounts, paid, orders];

/** The desktop has room for more tools. */
export function chartsFor({ binding }: User): Widget[] {
  // The web page puts countsByMonth in the slot that valuesAndCounts has elsewhere, so it must be
  // served as well.
  if (binding === 'web') return [...chartWidgets, countsByMonth];
  // slice(1) drops the cities with few tools, and their namesake with more takes the place.
  return binding === 'desktop' ? [citiesAtDesk, ...chartWidgets.slice(1)] : chartWidgets;
}

/** On the desktop two charts fill the page. On a phone each is as high as it needs to be. */
const place = (chartWidget: Widget) => slot(chartWidget, { WIDGET_PXL_HT: '270' });

/** A menu of layouts shows their names as they are, so these are no keys. */
export const chartsWorkspaceFor = ({ binding }: User) =>
  workspace(
    'REPORTS_WS',
    [
      layout('SALES', [cities, stages].map(place), {
        LAYOUT_DISPLAY_NM: 'Sales',
        IS_PARENT_IND: 'Y',
      }),
      layout(
        'SALES_BY_MONTH',
        [offerings, binding === 'web' ? countsByMonth : valuesAndCounts].map(place),
        { LAYOUT_DISPLAY_NM: 'Sales by month', PARENT_LAYOUT: 'SALES' },
      ),
      layout('PAYMENTS', [paid, orders].map(place), { LAYOUT_DISPLAY_NM: 'Payments' }),
    ],
    { WORKSPACE_LAYOUT: 'L-MENU' },
  );
