/** Shows the records with one of the marketplace's templates. */
const tile = (id, title, template, records) => ({
  metadata: {
    VIEW_MD: {
      VIEW_ID: id,
      SYSTEM_VIEW_ID: id,
      VIEW_DISPLAY_NM: title,
      FLD_VIEW_TYPE: 'TEMPLATE',
      FLD_BUNDLE_KEY: 'shop',
      TEMPLATE_CONFIG: `templates/zav/fulfilment/${template}.vqtpl`,
      PRODUCT_CODE: 'VUSER',
      SUB_PRODUCT_CODE: 'VUSER',
      FUNCTION_CODE: 'VSBLTY',
    },
    VIEWS_LIST: [{ VIEW_ID: id, IS_ENTITLED: 'Y' }],
  },
  records: () => ({ ALL_RECORDS: records, TOTAL_COUNT: records.length }),
});

const orders = [
  {
    contract_number: 'CN-1',
    number: '1',
    buyer: { name: 'R. Mehta', departmentName: 'Public Works' },
    seller: { qev_seller_id: 'S-1' },
    consignees: [],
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

/** The template of the orders finds its cells by their place, so the columns have to stand in this order. */
const orderColumns = `
  contract_number number buyer seller consignees
  totalQuantity stageCaption contract wfStage order_type
  wfStatus isBidEpbgEnable order_items amended cancellation_requested
  is_bidEpbg_issuer_Detail_filled quantity total tender_details confirmed_at
  noData created_at statusCaption bid_number offering_type
  paymentId paymentTransactionCharge cancellation_reason`;

const orderTemplate = 'sellerorderfullfill_mobile_template';

export const widgets = {
  ORDERS_APP: {
    metadata: {
      VIEW_MD: {
        VIEW_ID: 'ORDERS_VIEW2',
        SYSTEM_VIEW_ID: 'ORDERS_VIEW2',
        VIEW_DISPLAY_NM: 'LBL_ORDERS',
        FLD_VIEW_TYPE: 'CLASSIC_GRID',
        FLD_BUNDLE_KEY: 'shop',
        FLD_RECORDS_PER_PAGE: '10',
        TEMPLATE_ID: orderTemplate,
        TEMPLATE_CONFIG: `templates/zav/fulfilment/${orderTemplate}.vqtpl`,
        FLD_COLUMN_LIST: orderColumns
          .trim()
          .split(/\s+/)
          .map((id) => ({ FLD_COLUMN_ID: id, FLD_DATA_TYPE: 'string', FLD_VISIBLE_IND: 'Y' })),
      },
      VIEWS_LIST: [{ VIEW_ID: 'ORDERS_VIEW2', IS_ENTITLED: 'Y' }],
    },
    records: ({ start = 0, limit = 10 }) => ({
      ALL_RECORDS: orders.slice(Number(start), Number(start) + Number(limit)),
      TOTAL_COUNT: orders.length,
      ADDITIONAL_DATA: { TOTAL_NUM_RECORDS: orders.length, UNIQUE_COLUMN: 'contract_number' },
    }),
  },
  COUNT_APP: tile('COUNT_APP', 'LBL_COUNT', 'sellerOrderCount', [
    { count: 12, offering_type: 'Products' },
    { count: 3, offering_type: 'Services' },
  ]),
  UNPAID_APP: tile('UNPAID_APP', 'LBL_UNPAID', 'payment', [
    { pending_crac_payments_value: '4,200', pending_crac_payments_count: 2 },
  ]),
  DELIVERY_APP: tile('DELIVERY_APP', 'LBL_DELIVERY', 'delivery', [
    {
      on_time_shipment_value: '81,000',
      on_time_shipment_count: 9,
      delayed_shipment_value: '1,500',
      delayed_shipment_count: 1,
      pending_shipment_value: '7,300',
      pending_shipment_count: 2,
    },
  ]),
  BIDS_APP: tile('BIDS_APP', 'LBL_BIDS', 'latest_bids', [
    {
      totalDocumentCount: 1,
      documentList: [
        { id: 1, tenderNo: 'BID-7', closingDate: '10/03/2026', docDescription: '120 chairs' },
      ],
    },
  ]),
};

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

export const texts = {
  LBL_MARKET: 'Market',
  LBL_ORDERS: 'Orders',
  LBL_COUNT: 'Sold so far',
  LBL_UNPAID: 'Still to be paid',
  LBL_DELIVERY: 'Deliveries',
  LBL_BIDS: 'Bids',
};
