/*
 * Defines the charts and the listing of the administrator's dashboard. `chart` ties a widget to
 * one list in `transactions` by its key, and the columns pick the fields to draw from it.
 * `onlyFor` binds the records of each widget to the admin role.
 */
import { column, widget, xColumn, yColumn } from '../../builders/widgets';
import { onlyFor } from '../../core/sessions/roles';
import { categoryListing, transactions } from './transactions';

/**
 * The app draws these from its details. It only requests the records when the details are missing, and for the
 * customizer.
 */
const chart = (id: string, list: keyof typeof transactions, columns: object[]) =>
  widget(id, 'CHART', {
    view: {
      VIEW_DISPLAY_NM: `LBL_${id}`,
      FLD_CHART_TYPE: 'COLUMN2D',
      FLD_SWITCHING_CHARTS: 'BAR2D,PIE2D',
      FLD_COLUMN_LIST: columns,
      FLD_TOOLS_LIST: 'refresh,collapse,maximize,gear',
    },
    records: onlyFor(['admin'], () => transactions[list]),
    additionalData: { chartProperties: {} },
  });

/**
 * The first argument of each column is a field of the rows in `transactions`, so a field renamed
 * there has to change here too. With `category` and `count`, the row `{ category_name:
 * 'Stationery', order_count: 940 }` becomes a column of height 940.
 */
const category = xColumn('category_name', 'Category');
const state = xColumn('state_name', 'State');
const buyerType = xColumn('organisation_type', 'Type of buyer');
const count = yColumn('order_count', 'Orders');
const value = yColumn('order_value', 'Value in ₹ crore');

const listing = widget('CATEGORY_WISE_LISTING_GRD_APP', 'CLASSIC_GRID', {
  view: {
    VIEW_DISPLAY_NM: 'LBL_CATEGORY_WISE_LISTING_GRD_APP',
    FLD_RECORDS_PER_PAGE: '10',
    FLD_COLUMN_LIST: [
      column('CATEGORY_ID', 'string', { FLD_VISIBLE_IND: 'N' }),
      column('CATEGORY_NAME'),
      column('OFFER_COUNT', 'int'),
    ],
  },
  records: onlyFor(['admin'], () => categoryListing),
});

/**
 * Two charts share `monthlyOrderViewData`, because its rows have both figures: for "Central", one
 * draws 48.5 and the other 1620.
 */
export const marketWidgets = [
  chart('NEW_CATEGORY_WISE_TRANSACTIONS_PROD_APP', 'categoryCount', [category, count]),
  chart('NEW_CATEGORY_WISE_TRANS_SERVICE_APP', 'categoryValue', [category, value]),
  chart('NEW_LOCATION_WISE_TRANSACTIONS_PROD_APP', 'productCount', [state, count]),
  chart('NEW_LOCATION_WISE_TRANS_SERVICE_APP', 'serviceCount', [state, count]),
  chart('ORGANISATION_TYPE_TRANS_APP', 'monthlyOrderViewData', [buyerType, value]),
  chart('ORG_VOLUME_APP', 'monthlyOrderViewData', [buyerType, count]),
  listing,
];
