/*
 * Describes the screen for a single order, and holds the sample orders that the market's list
 * shows too. The tile gets its metadata from the shared builder, but picks its record by the order
 * number in the request.
 */
import { tile } from '../marketplace.mjs';

export const orders = [
  {
    contract: { number: 'CN-1' },
    contract_number: 'CN-1',
    number: '1',
    buyer: { name: 'R. Mehta', departmentName: 'Public Works' },
    seller: { qev_seller_id: 'S-1' },
    consignees: [],
    shipments: [],
    order_items: [{ title: 'Lamp', quantity: 10, total: { value: '1005.00', currency: 'INR' } }],
    total: { value: '1005.00', currency: 'INR' },
    totalQuantity: 10,
    wfStage: 'OrderAccepted',
    wfStatus: 'SellerAccepted',
    stageCaption: 'Order accepted',
    offering_type: 'goods',
    confirmed_at: '2026-01-10T11:00:00+05:30',
  },
];

export const widgets = {
  ORDER_SUM_FULL_APP: {
    ...tile('ORDER_SUM_FULL_APP', 'LBL_ORDER', orders),
    // Replaces the `records` of `tile`, which would return all orders, so it has to follow the
    // spread. "CN-1" finds the one order here, and an unknown number gives an empty list.
    records: ({ orderNo }) => ({
      ALL_RECORDS: orders.filter((order) => order.contract_number === orderNo),
      ADDITIONAL_DATA: { ADDL_LIST_CONFIG: {} },
    }),
  },
};

/** The marketplace's lists and tiles lead to the workspace with this id. */
export const workspace = {
  WORKSPACE_ID: 'ORDER_SUMMARY',
  WORKSPACE_DISPLAY_NM: 'LBL_ORDER',
  BUNDLE_KEY: 'shop',
  WORKSPACE_LAYOUT: 'STACK',
  SYSTEM_WORKSPACE_IND: 'Y',
  WD_CHANNEL_ID: 'M',
  CHILD_LAYOUTS: [
    {
      LAYOUT_ID: 'ORDER_SUMMARY_SWS',
      LAYOUT_LAYOUT: 'STACK',
      LD_CHANNEL_ID: 'A',
      CHILD_WIDGETS: [{ WIDGET_ID: 'ORDER_SUM_FULL_APP', WI_CHANNEL_ID: 'A' }],
    },
  ],
};

/** Only links lead here. */
export const hasTab = false;

/**
 * The key serves as the title of both the tile and the workspace.
 */
export const texts = { LBL_ORDER: 'Order' };
