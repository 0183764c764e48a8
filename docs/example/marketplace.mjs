// The marketplace's own widgets on a phone, with their columns. Many templates find a value by its place, so the columns
// have to stand in this order. After a colon follows the template of a column.

const orderColumns = `
  contract_number number buyer seller consignees
  totalQuantity stageCaption contract wfStage order_type
  wfStatus isBidEpbgEnable order_items amended cancellation_requested
  is_bidEpbg_issuer_Detail_filled quantity total tender_details confirmed_at
  noData created_at statusCaption bid_number offering_type
  paymentId paymentTransactionCharge cancellation_reason`;

const statusColumns = 'STATUS COUNT:seller_hyperLink';

const incidentColumns = `
  INCIDENT_ID MESSAGE STATUS ADMIN_SEVERITY:statusColor OFFERING_TYPE
  RAISED_AGAINST DCEO_NAME INCIDENT_DATE`;

const approvalColumns = 'INCIDENT_ID TITLE STATUS_NAME SELLER_NAME RAISED_ON';

/** Each list, with the template of its rows, if it has one. */
export const lists = {
  ORDERS_APP: [orderColumns, 'sellerorderfullfill_mobile_template'],
  SERVICES_APP: [orderColumns, 'services/seller_service_fullfill_mobile_template'],
  NEW_ORDERS_APP: [
    'contract_number buyer total order_items stageCaption confirmed_at noData',
    'view-order_mobile',
  ],
  INVOICE_DETAILS_APP: ['SERIAL_NO INVOICE_NO shipment_number DISPATCHED_ON STATE'],
  EBG_ORDERS_APP: [
    'contract_number order_value transaction_amount noData amount_paid payment_status',
    'EBGSellerOrdersTemplate',
  ],
  EBG_CHALLAN_APP: [
    'contract_number total_value amount noData challan_number payment_status',
    'EBGChallanTemplate',
  ],
  ACTIVITY_LOG_APP: [
    'ACTIVITY_ID EVENT_TYPE ORDER_NO BUYER_NAME DUE_DATE OFFERING_TYPE ORDER_STAGE noData',
    'activity_log',
  ],
  ORDER_STATUS_APP: [statusColumns],
  INCIDENT_STATUS_APP: [statusColumns],
  CATALOG_STATUS_APP: [statusColumns],
  PAYMENT_STATUS_APP: [statusColumns],
  INCIDENT_MASTER_APP: [
    `INCIDENT_ID noData INCIDENT_FOR OFFERING_TYPE VERSION
    MESSAGE STATUS_NAME INCIDENT_STATUS ORDER_NO SHIPMENT_NO
    BID_NO PRODUCT_ID PRODUCT_CATEGORY_ID PRODUCT_CATEGORY_NAME RAISED_AGAINST_ROLE
    RAISED_BY RAISED_AGAINST SELLER_NAME BUYER_DEPARTMENT MAKER_ROLE
    CREATED_BY DCEO_ID DCEO_NAME ADMIN_SEVERITY SEVERITY_CLASS
    REASON INCIDENT_DATE`,
    'incident_details',
  ],
  RESPONSES_APP: [
    `INCIDENT_ID RESPONSE_MESSAGE MESSAGE RESPONSE_BY RESPONSE_DATE noData
    RESPONSED_USER_ROLE RESPONSE_TYPE RAISED_AGAINST_ROLE ADDRESSED_TO INCIDENT_DATA ACTION_DETAILS`,
    'responses',
  ],
  ADD_ATTACH_APP: ['DOCUMENT_NAME ADDED_BY ADDED_ON DOCUMENT_REF_NAME:download_button'],
  ADMIN_INCIDENT_APP: [incidentColumns],
  ESCALATED_APP: [incidentColumns],
  HELPDESK_INCIDENT_APP: [incidentColumns],
  PRODUCT_APPROVAL_APP: [approvalColumns],
  PRODUCT_APPROVAL_SERVICE_APP: [approvalColumns],
  PRODUCT_ADMIN_DETAIL_APP: [approvalColumns],
  ZAV_SERVICE_INVOICE_DETAILS_APP: [
    'ServiceName consigneeName billingCycleId statusCaption noData billingCycleName wfStatus',
    'services/View_Service_Invoice_Details_Template',
  ],
};

/** Each widget that shows its records with one template. The comments name the fields of a record. */
export const templates = {
  // An order, as in `screens/order.mjs`.
  ORDER_SUM_FULL_APP: 'zavordersummary_mobile',
  // vendorAssessmentCompleted, and the ratings as sellerRatingData.records.
  SELLER_APP: 'sellerName',
  // DESC
  NOTIFICATION_APP: 'Notifications_Mobile',
  // DATE, TITLE, DESC
  SELLER_NOTIFIY_APP: 'sellerNotifications_mobile',
  // One record without fields.
  INCIDENT_LEGEND_APP: 'incident_legend_status',
  // These belong to longer tasks. The server's log shows what else they ask for.
  ORDER_SUMMARY_APP: 'order_summary',
  INVOICE_TEMPLATE_APP: 'InvoiceFormApp_Mobile_Tmpl',
  DISABLE_APP: 'DisableSeller_Mobile',
  INCIDENT_TEMPLATE_APP: 'Incident_Prod_template',
  ADMIN_NEW_INCIDENT_APP: 'admin_newincident',
  UPDATE_PROFILE_VQTPL_APP: 'summary_details',
  CONSUMABLE_IDENTITY_APP: 'services/consumable_identity_fields_mobile_template',
  CONSIGNEE_CONSUMABLE_IDENTITY_APP: 'services/consignee_consumable_identity_fields_template',
  LOG_DIARY: 'services/log_diary_editable_template',
  CONSIGNEE_LOG_DIARY: 'services/CONSIGNEE_log_diary_editable_template',
};

const fileOf = (template) => `templates/zav/fulfilment/${template}.vqtpl`;

const metadata = (id, title, view) => ({
  VIEW_MD: {
    VIEW_ID: id,
    SYSTEM_VIEW_ID: id,
    VIEW_DISPLAY_NM: title,
    FLD_BUNDLE_KEY: 'shop',
    PRODUCT_CODE: 'VUSER',
    SUB_PRODUCT_CODE: 'VUSER',
    FUNCTION_CODE: 'VSBLTY',
    ...view,
  },
  VIEWS_LIST: [{ VIEW_ID: id, IS_ENTITLED: 'Y' }],
});

function column(text) {
  const [id, template] = text.split(':');
  return {
    FLD_COLUMN_ID: id,
    FLD_COLUMN_DISPLAY_NAME_KEY: id,
    FLD_DATA_TYPE: 'string',
    FLD_VISIBLE_IND: 'Y',
    FLD_CHANNEL_ID: 'A',
    ...(template && { FLD_COL_TEMPLATE: fileOf(template) }),
  };
}

/** Builds one of the lists above. The first column identifies a record. */
export function list(id, title, records) {
  const [columnIds, template] = lists[id];
  const columns = columnIds.trim().split(/\s+/).map(column);
  return {
    metadata: metadata(id, title, {
      FLD_VIEW_TYPE: 'CLASSIC_GRID',
      FLD_RECORDS_PER_PAGE: '10',
      FLD_COLUMN_LIST: columns,
      ...(template && { TEMPLATE_ID: template, TEMPLATE_CONFIG: fileOf(template) }),
    }),
    records: ({ start = 0, limit = 10 }) => ({
      ALL_RECORDS: records.slice(Number(start), Number(start) + Number(limit)),
      TOTAL_COUNT: records.length,
      ADDITIONAL_DATA: {
        TOTAL_NUM_RECORDS: records.length,
        UNIQUE_COLUMN: columns[0].FLD_COLUMN_ID,
      },
    }),
  };
}

/** Builds a widget that shows all its records with one template. A widget of your own has to name one. */
export const tile = (id, title, records, template = templates[id]) => ({
  metadata: metadata(id, title, {
    FLD_VIEW_TYPE: 'TEMPLATE',
    TEMPLATE_CONFIG: fileOf(template),
  }),
  records: () => ({ ALL_RECORDS: records, TOTAL_COUNT: records.length }),
});

/** Builds a widget that shows one of your forms. */
export const form = (id, title, formId) => ({
  metadata: metadata(id, title, { FLD_VIEW_TYPE: 'FORM', FLD_DATA_SRC_ID: formId }),
});

/** Builds a widget that holds others in tabs. They also have to be among the widgets. */
export const tabs = (id, title, children) => ({
  metadata: {
    MULTI_WIDGET_MD: {
      WIDGET_ID: id,
      LAYOUT: 'TAB',
      WGT_DISPLAY_NM: title,
      WIDGET_BUNDLE_KEY: 'shop',
    },
    CHILD_WIDGETS: Object.entries(children).map(([WIDGET_ID, VIEW_DISPLAY_NM]) => ({
      WIDGET_ID,
      CONTAINER_FLAG: 'N',
      IS_ENTITLED: 'Y',
      WIDGET_BUNDLE_KEY: 'shop',
      VIEWS_LIST: [
        { VIEW_ID: WIDGET_ID, VIEW_DISPLAY_NM, DEFAULT_VIEW_IND: 'Y', IS_ENTITLED: 'Y' },
      ],
    })),
  },
});
