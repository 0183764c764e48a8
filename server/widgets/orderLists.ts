/*
 * Builds order list widgets from a fixed JSON view, a column list derived from one text of ids,
 * and the orders passed in. The columns are computed once, when the module loads, and the widgets
 * share them.
 */
import type { Orders } from '../orders';
import view from './ordersView.json';
import type { Widget } from './table';

/** The row templates read cells by their place, so this order is a contract with them. */
const columnIds = `
  contract_number number buyer seller consignees
  totalQuantity stageCaption contract wfStage order_type
  wfStatus isBidEpbgEnable order_items amended cancellation_requested
  is_bidEpbg_issuer_Detail_filled quantity total tender_details confirmed_at
  noData created_at statusCaption bid_number offering_type
  paymentId paymentTransactionCharge cancellation_reason`;

/**
 * `trim` matters: the text starts with a line break, which would otherwise give an empty first id
 * and move every column by one. Places count from 0 but `FLD_POSITION` from 1, so
 * `contract_number` gets '1'.
 */
const columns = columnIds
  .trim()
  .split(/\s+/)
  .map((id, place) => ({
    FLD_COLUMN_ID: id,
    FLD_COLUMN_DISPLAY_NAME_KEY: id.toUpperCase(),
    FLD_DATA_TYPE: 'string',
    FLD_VISIBLE_IND: 'Y',
    FLD_POSITION: String(place + 1),
    FLD_POSITION_FIXED: 'Y',
    FLD_PRIORITY: '1',
    FLD_SORTABLE_IND: 'N',
    FLD_FILTER_ENABLE_IND: 'N',
    FLD_CHANNEL_ID: 'A',
  }));

/**
 * In `VIEW_MD` the JSON view is spread after the names, so its fields win over them, while
 * `FLD_COLUMN_LIST` comes last and replaces a list from the JSON.
 */
export function orderList(id: string, viewId: string, orders: Orders): Widget {
  const name = { VIEW_ID: viewId, VIEW_DISPLAY_NM: viewId, DEFAULT_VIEW_IND: 'Y' };
  return {
    id,
    metadata: {
      VIEW_MD: { ...name, SYSTEM_VIEW_ID: viewId, ...view, FLD_COLUMN_LIST: columns },
      VIEW_ADDL_MD: {},
      VIEWS_LIST: [{ ...name, OD_USER_NO: '-1', IS_ENTITLED: 'Y' }],
      CONTEXT_MENU_LIST: [],
    },
    // Reads `orders.all` at each call. Passing the value itself would read it only once, when the
    // widget is built.
    records: () => orders.all,
    additionalData: {
      UNIQUE_COLUMN: 'contract_number',
      ADDL_LIST_CONFIG: {
        orderExpireDuration: '48 HOUR',
        PaymentEnabled: 'YES',
        LoggingEnabled: 'NO',
      },
    },
  };
}
