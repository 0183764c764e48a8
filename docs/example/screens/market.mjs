/*
 * Describes the market screen for phones: a list of orders, followed by tiles with fixed sample
 * records. The orders come from the order screen, so both screens show the same data. The server
 * merges these exports with those of the other screens.
 */
import { list, tile } from '../marketplace.mjs';
import { orders } from './order.mjs';

/**
 * Each key repeats the id given to its builder. `list` finds its columns by that id, while these
 * tiles name their template themselves, because `templates` has no entry for them.
 */
export const widgets = {
  ORDERS_APP: list('ORDERS_APP', 'LBL_ORDERS', orders),
  COUNT_APP: tile(
    'COUNT_APP',
    'LBL_COUNT',
    [
      { count: 12, offering_type: 'Products' },
      { count: 3, offering_type: 'Services' },
    ],
    'sellerOrderCount',
  ),
  UNPAID_APP: tile(
    'UNPAID_APP',
    'LBL_UNPAID',
    [{ pending_crac_payments_value: '4,200', pending_crac_payments_count: 2 }],
    'payment',
  ),
  DELIVERY_APP: tile(
    'DELIVERY_APP',
    'LBL_DELIVERY',
    [
      {
        on_time_shipment_value: '81,000',
        on_time_shipment_count: 9,
        delayed_shipment_value: '1,500',
        delayed_shipment_count: 1,
        pending_shipment_value: '7,300',
        pending_shipment_count: 2,
      },
    ],
    'delivery',
  ),
  BIDS_APP: tile(
    'BIDS_APP',
    'LBL_BIDS',
    [
      {
        totalDocumentCount: 1,
        documentList: [
          { id: 1, tenderNo: 'BID-7', closingDate: '10/03/2026', docDescription: '120 chairs' },
        ],
      },
    ],
    'latest_bids',
  ),
};

/**
 * The children come from the keys of `widgets`, so a new widget appears on the screen without a
 * change here, in the order of the keys.
 */
export const workspace = {
  WORKSPACE_ID: 'MARKET_WS',
  WORKSPACE_DISPLAY_NM: 'LBL_MARKET',
  BUNDLE_KEY: 'shop',
  WORKSPACE_LAYOUT: 'STACK',
  SYSTEM_WORKSPACE_IND: 'Y',
  // Only for phones. "A" stands for every device.
  WD_CHANNEL_ID: 'M',
  CHILD_LAYOUTS: [
    {
      LAYOUT_ID: 'MARKET_SWS',
      LAYOUT_LAYOUT: 'STACK',
      LD_CHANNEL_ID: 'A',
      CHILD_WIDGETS: Object.keys(widgets).map((id) => ({ WIDGET_ID: id, WI_CHANNEL_ID: 'A' })),
    },
  ],
};

/** These modules bring the marketplace's code for the list of orders and for the tiles, before the workspace's own. */
export const dependencies = {
  WSPACE_MARKET_WS: ['WSPACE_ORDERS_WS', 'WSPACE_NEW_SELLER_DASHBOARD'],
};

/**
 * These share one bundle with the texts of the other screens, where an equal key would replace
 * another.
 */
export const texts = {
  LBL_MARKET: 'Market',
  LBL_ORDERS: 'Orders',
  LBL_COUNT: 'Sold so far',
  LBL_UNPAID: 'Still to be paid',
  LBL_DELIVERY: 'Deliveries',
  LBL_BIDS: 'Bids',
};
