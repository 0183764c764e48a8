import { form, item, mainAction } from '../../builders/forms';
import { plainColumn, plainList } from '../../builders/plainList';
import { templateFile, templateTile, withoutHeader } from '../../builders/screenTemplates';
import { formWidget, inlineTemplate, type Widget, widget } from '../../builders/widgets';
import { chosen, layout, workspace } from '../../builders/workspaces';
import type { Context } from '../../core/marketplace';
import type { Order } from '../orders/records/order';
import { isDispatch } from '../orders/records/shipments';
import { findOrderFor, ordersFor } from '../orders/state';

/** The script launches the invoice for this order. */
const partlySent = 'CN-2026-0010';

export const searchForm = form('ZAV_SEARCH_FORM', [
  item('Zav_Search_Text_Field', 'TEXT', { maxLength: '30' }),
  item('Zav_Search_Button', 'BUTTON', mainAction),
]);

const searchBar = formWidget('ZAV_SEARCH_APP', searchForm);

/** The row template reads cells by index, so this order must not change. */
const cardColumns = 'NUMBER ORGANISATION PRODUCT DATE BUYER STAGE STATUS TOTAL'.split(' ');

const cards = plainList(
  'ORDER_CARD_APP',
  cardColumns.map((id) => plainColumn(id)),
  (_, context) =>
    ordersFor(context)
      .slice(0, 2)
      .map(({ buyer, order_items: [first], ...order }) => ({
        NUMBER: order.contract_number,
        ORGANISATION: buyer.departmentName,
        PRODUCT: first?.title,
        DATE: order.confirmed_at.slice(0, 10).split('-').reverse().join('/'),
        BUYER: buyer.name,
        STATUS: order.stageCaption,
        TOTAL: order.total.value,
      })),
  { TEMPLATE_ID: 'orderfullfiltemplate', TEMPLATE_CONFIG: templateFile('orderfullfiltemplate') },
);

/** On the order's own screen the app adds these itself. */
export const withAllotments = (order: Order) => ({
  ...order,
  consignees: order.consignees.map((consignee) => ({
    ...consignee,
    parentShipment: consignee.shipments.find((shipment) => !isDispatch(shipment)),
  })),
});

const tabs = templateTile('SHIPMENT_WISE_APP', 'shipment-wise', {
  ...withoutHeader,
  records: (_, context: Context) =>
    [findOrderFor(context, partlySent)].flatMap((order) => (order ? withAllotments(order) : [])),
});

/** The number of a row decides which controls it has. The template reads the contract from a cell. */
const documents = plainList(
  'CONSIGNMENT_DOCUMENTS_APP',
  [
    plainColumn('SERIAL_NO', 'CONSIGNMENT_DOCUMENT', 'string', {
      FLD_COL_TEMPLATE: templateFile('consignment_column'),
    }),
  ],
  ['1', '2', '3', '4'].map((SERIAL_NO) => ({ SERIAL_NO, 0: { VALUE: partlySent } })),
);

const launcher = widget('INVOICE_LAUNCH_APP', 'TEMPLATE', {
  view: {
    VIEW_DISPLAY_NM: 'LBL_INVOICE_LAUNCH_APP',
    TEMPLATE_CONFIG: inlineTemplate(
      `<button class="btn-primary" type="button" data-order-no="${partlySent}">Invoice ${partlySent}</button>`,
    ),
  },
  records: [{}],
});

export const sampleWidgets: Widget[] = [searchBar, cards, tabs, documents, launcher];

/** Shows the parts of order screens that users can't reach in the sample. */
export const samplesWorkspace = (widgets: Map<string, Widget>) =>
  workspace(
    'ORDER_SAMPLES_WS',
    [
      layout('ORDER_ACTIONS', chosen(widgets, launcher.id, searchBar.id, 'ORDERS_APP')),
      layout('ORDER_TEMPLATES', [cards, tabs, documents]),
    ],
    { WORKSPACE_LAYOUT: 'TAB' },
  );
