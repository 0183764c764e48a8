/*
 * Builds the screen on which a seller writes an invoice for an order. Facts about the order stand
 * in a narrow left column, and the guidance, summary, frame and form in a wide right one. The
 * records are functions of the request: each finds the order through askedOrder, so a user who is
 * no party to it gets no order data. The widgets are built per user first, and the workspace then
 * places them by id.
 */
import { forDevice, templateTile, withoutHeader } from '../../builders/screenTemplates';
import { button, formWidget, inlineTemplate, type Widget, widget } from '../../builders/widgets';
import { chosen, layout, slot, workspace } from '../../builders/workspaces';
import type { Context } from '../../core/marketplace';
import { detailOf } from '../../core/sessions/roles';
import type { User } from '../../core/sessions/user';
import { inUserLanguage } from '../../core/startUp/texts';
import type { Fields } from '../../core/transport/request';
import { orderRecord } from '../orders/orderRecord';
import type { Order } from '../orders/records/order';
import { isDispatch } from '../orders/records/shipments';
import { askedOrder } from './askedOrder';
import { stateOf } from './dispatches';
import { invoiceForm } from './invoiceForm';

/**
 * A list of records rather than one, so that the same fact can occur again, as the product facts
 * do for each item.
 */
type Facts = Record<string, string>[];

/** Builds a list of facts about the requested order. The name of each fact is the key of its label. */
const facts = (id: string, factsOf: (order: Order, context: Context) => Facts) =>
  widget(id, 'PROPERTY', {
    view: { VIEW_DISPLAY_NM: `LBL_${id}`, FLD_TOOLS_LIST: '' },
    // Flattens the facts to one row each, in the order in which their keys are written. An order
    // with two products gives six rows: PRODUCT, QTY and UNIT_PRICE, then the same again. Without
    // an order there are no rows.
    records: (fields: Fields, context: Context) =>
      askedOrder(fields, context)
        .flatMap((order) => factsOf(order, context))
        .flatMap((some) => Object.entries(some))
        .map(([PARTICULARS, VALUE]) => ({ PARTICULARS, VALUE })),
  });

/**
 * The keys name the labels of the rows, so renaming one also needs a new label text.
 */
const buyer = facts('BUYER_DETAILS_APP', ({ buyer: { name, ...rest } }) => [
  { BUYER: name, DEPARTMENT: rest.departmentName, LOCATION: rest.city, CONTACT: rest.phone_number },
]);

const products = facts('PRODUCT_DETAILS_APP', ({ order_items }) =>
  order_items.map(({ title, quantity, unit_price }) => ({
    PRODUCT: title,
    QTY: String(quantity),
    UNIT_PRICE: `₹ ${unit_price.value}`,
  })),
);

/**
 * The values come from the user, not the order, yet they show only if the order is found. The
 * first bank account counts, and without one the bank's name is empty.
 */
const sellerAccount = facts('ACC_DETAILS_APP', (_, { user }) => {
  const [account] = user.details.userDetails.companyBankDetails as { bankName: string }[];
  return [{ SELLER: detailOf(user, 'primaryOrgName'), BANK_NAME_TEMP: account?.bankName ?? '' }];
});

/**
 * The text comes from the label bundle, so the single record has no fields.
 */
const guidance = widget('INVOICE_CREATION_1', 'TEMPLATE', {
  ...withoutHeader,
  view: {
    VIEW_DISPLAY_NM: 'LBL_INVOICE_CREATION_1',
    TEMPLATE_CONFIG: inlineTemplate(
      '<p>{{getBundleValue "fulfilment" "LBL_INVOICE_CREATION_1"}}</p>',
    ),
  },
  records: [{}],
});

/**
 * Adds up the quantities, so 2 and 3 give 5. An empty list gives 0.
 */
const quantityOf = (items: { quantity: number }[]) =>
  items.reduce((sum, { quantity }) => sum + quantity, 0);

/** Adds the figures of each dispatch for the summary's table. */
const withDispatchFigures = (order: Order, context: Context) => ({
  ...order,
  consignees: order.consignees.map((consignee) => ({
    ...consignee,
    shipments: consignee.shipments.map((shipment) => ({
      ...shipment,
      ...(isDispatch(shipment) && {
        quantity: quantityOf(shipment.shipment_items),
        dispatchedQty: quantityOf(shipment.shipment_items),
        statusCaption: inUserLanguage(stateOf(shipment), context),
      }),
    })),
  })),
});

/**
 * Draws the summary of the order from its record, to which withDispatchFigures adds the quantities
 * and the translated state of each dispatch. Shipments that are no dispatches stay without these
 * fields.
 */
const orderSummary = templateTile('ORDER_SUMMARY_APP', 'order_summary', {
  ...withoutHeader,
  // The figures are added last, to copies of what orderRecord returns, so the record itself isn't
  // changed.
  records: (fields, context) =>
    askedOrder(fields, context).map((order) =>
      withDispatchFigures(orderRecord(order, context), context),
    ),
});

/** The second record contains the consignee who is being invoiced. */
const invoiceFrame = (user: User) =>
  templateTile(
    'INVOICE_TEMPLATE_APP',
    forDevice(user, 'InvoiceFormAppTmpl', 'InvoiceFormApp_Mobile_Tmpl'),
    {
      ...withoutHeader,
      // The template relies on this order of records. The consignee's id comes from the request
      // and is empty if none is named.
      records: (fields, context) => [
        ...askedOrder(fields, context).map((order) => orderRecord(order, context)),
        { consignee_id: fields.consigneeId ?? '' },
      ],
    },
  );

/** Builds the widget for an invoice's preview. The app opens it in a window. */
export const previewWidget = (id: string): Widget =>
  widget(id, 'EMPTY', {
    view: {
      VIEW_DISPLAY_NM: 'LBL_INVOICE_PREV_IFRAME_APP',
      FLD_TOOLS_LIST: '',
      FLD_BBAR_BUTTONS: {
        POSITIVE_BUTTONS: [button('PROCESS_BTN')],
        NEGATIVE_BUTTONS: [button('CANCEL_BTN')],
      },
    },
  });

/**
 * The same three widgets are registered below and placed in the workspace, so one added here
 * appears in both.
 */
const left = [buyer, products, sellerAccount];

/**
 * The spread of withoutHeader comes after formWidget so that its fields win. The preview is
 * registered here but has no place in the workspace.
 */
export const invoiceWidgets = (user: User): Widget[] => [
  ...left,
  guidance,
  orderSummary,
  invoiceFrame(user),
  { ...formWidget('INVOICE_FORM_APP', invoiceForm), ...withoutHeader },
  previewWidget('INVOICE_PREV_IFRAME_APP'),
];

/**
 * Takes the finished widgets by id because the frame's template depends on the user's device and
 * so isn't a constant of the module.
 */
export function invoiceWorkspace(widgets: Map<string, Widget>) {
  const right = chosen(
    widgets,
    'INVOICE_CREATION_1',
    'ORDER_SUMMARY_APP',
    'INVOICE_TEMPLATE_APP',
    'INVOICE_FORM_APP',
  );
  // Without headers, nobody can close the form by mistake and lose the typed values.
  const slotFields = { BLOCK_POSITION: 'RIGHT', WGT_HEADER_IND: 'N' };
  // The left widgets go in as they are, while those on the right get a slot that sets their
  // position and hides their header. The proportion gives them 70 of 100 parts of the width.
  return workspace('ZAV_ORDER_SUMMARY', [
    layout('ZAV_ORDER_SUM_SWS', [...left, ...right.map((one) => slot(one, slotFields))], {
      LAYOUT_DISPLAY_NM: 'LBL_ZAV_ORDER_SUMMARY',
      LAYOUT_LAYOUT: 'TWO-COLUMN',
      LAYOUT_PROPORTION: '30,70',
    }),
  ]);
}
