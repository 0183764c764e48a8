import path from 'node:path';
import { forDevice, templateFile } from '../../builders/screenTemplates';
import { column, type View, type Widget, widget } from '../../builders/widgets';
import { chosen, layout, slot, workspace } from '../../builders/workspaces';
import type { User } from '../../core/sessions/user';
import { orderRecord } from './orderRecord';
import ordersView from './ordersView.json';
import { HOURS_TO_ACCEPT } from './records/orderState';
import { ordersFor } from './state';

/** The row templates read cells by index, so this order must not change. */
const columnIds = `
  contract_number number buyer seller consignees
  totalQuantity stageCaption contract wfStage order_type
  wfStatus isBidEpbgEnable order_items amended cancellation_requested
  is_bidEpbg_issuer_Detail_filled quantity total tender_details confirmed_at
  noData created_at statusCaption bid_number offering_type
  paymentId paymentTransactionCharge cancellation_reason`;

const columns = columnIds
  .trim()
  .split(/\s+/)
  .map((id, index) =>
    column(id, 'string', {
      FLD_COLUMN_DISPLAY_NAME_KEY: id.toUpperCase(),
      FLD_POSITION: String(index + 1),
      FLD_POSITION_FIXED: 'Y',
      FLD_SORTABLE_IND: 'N',
      FLD_FILTER_ENABLE_IND: 'N',
    }),
  );

/** Builds a list of order cards. The app's filters choose between goods and services. */
export const orderList = (id: string, view: View): Widget =>
  widget(id, 'CLASSIC_GRID', {
    view: { ...ordersView, FLD_COLUMN_LIST: columns, ...view },
    records: (_, context) => ordersFor(context).map((order) => orderRecord(order, context)),
    additionalData: {
      UNIQUE_COLUMN: 'contract_number',
      ADDL_LIST_CONFIG: {
        orderExpireDuration: `${HOURS_TO_ACCEPT} HOUR`,
        PaymentEnabled: 'YES',
        LoggingEnabled: 'NO',
      },
    },
  });

/** The list draws a head of its own, so its frame has none. */
const headless = { base: { WIDGET_HEADER_IND: 'N', WGT_DISPLAY_NM: 'LBL_ORDERS_WS' } };

/** Returns the fields for a row template, which differs between the sizes of the screen. */
function orderRow(user: User, desktop: string, phone: string): View {
  const name = forDevice(user, desktop, phone);
  return { TEMPLATE_ID: path.basename(name), TEMPLATE_CONFIG: templateFile(name) };
}

export const orderLists = (user: User): Widget[] => [
  {
    ...orderList('ORDERS_APP', {
      VIEW_ID: 'ORDERS_VIEW2',
      ...orderRow(user, 'sellerorderfullfilltemplate', 'sellerorderfullfill_mobile_template'),
    }),
    ...headless,
  },
  orderList('SERVICES_APP', {
    VIEW_ID: 'SERVICES_VIEW',
    ...orderRow(
      user,
      'services/seller_service_fullfilltemplate',
      'services/seller_service_fullfill_mobile_template',
    ),
  }),
];

export const ordersWorkspace = (widgets: Map<string, Widget>) =>
  workspace('ORDERS_WS', [
    layout(
      'ORDERS_SWS',
      chosen(widgets, 'ORDERS_APP').map((list) => slot(list, { WGT_TITLE: 'LBL_ORDERS_WS' })),
      { LAYOUT_DISPLAY_NM: 'LBL_ORDERS_WS' },
    ),
  ]);
