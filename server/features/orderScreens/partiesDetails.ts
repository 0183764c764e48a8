/*
 * Defines the read-only order screen for users who are not its seller. A request's fields lead to
 * the asked order, which becomes a record with a stage caption in the user's language and a flat
 * list of deliveries. The inline template then prints the order, its items and those deliveries.
 * The id and view names are exported because the seller's version of the screen uses them too.
 */
import { withoutHeader } from '../../builders/screenTemplates';
import { inlineTemplate, widget } from '../../builders/widgets';
import type { Context } from '../../core/marketplace';
import { inUserLanguage } from '../../core/startUp/texts';
import { stageForParties } from '../orders/partyOrders';
import type { Order } from '../orders/records/order';
import { isDispatch } from '../orders/records/shipments';
import { askedOrder } from './askedOrder';
import { stateOf } from './dispatches';

/**
 * Both versions of the details have this id, so a workspace can place the widget without knowing
 * which of them the user got.
 */
export const detailsId = 'ORDER_SUM_FULL_APP';
export const detailsView = {
  VIEW_ID: 'ORDER_SUM_FULL_VIEW',
  VIEW_DISPLAY_NM: 'ORDER_SUM_FULL_VIEW',
};

/**
 * The value is put between the braces as it stands, so it may be a path such as "quantity" or a
 * helper call such as "toDate shipped_at". The key names a text in the bundle "fulfilment".
 */
const fact = (key: string, value: string) =>
  `<div><dt>{{getBundleValue "fulfilment" "${key}"}}: </dt><dd>{{${value}}}</dd></div>`;

/**
 * Inside a nested loop the names belong to the row of that loop: total is the order's total in the
 * first panel, but the item's total under order_items. The last else belongs to the outer loop and
 * shows its text if there is no record. An order for services has an empty list of deliveries, so
 * that loop prints nothing.
 */
const screen = inlineTemplate(`<div class="zav-screen">{{#each records}}
<section class="zav-panel">
<header class="zav-panel__head"><h2>{{contract.number}}</h2><span class="zav-badge">{{stageCaption}}</span></header>
<dl class="zav-facts">
${fact('CONTRACT_DATE', 'toDate confirmed_at')}
${fact('BUYER', 'buyer.name')}
${fact('DEPARTMENT', 'buyer.departmentName')}
${fact('TOT_ORDER_VAL', 'amount total.value total.currency')}
</dl>
</section>
{{#each order_items}}
<section class="zav-panel">
<h3>{{title}}</h3>
<dl class="zav-facts">
${fact('QTY', 'quantity')}
${fact('UNIT_PRICE', 'amount unit_price.value unit_price.currency')}
${fact('TOT_VAL', 'amount total.value total.currency')}
</dl>
</section>
{{/each}}
{{#each deliveries}}
<section class="zav-panel">
<header class="zav-panel__head"><h3>{{getBundleValue "fulfilment" "DELIVERY_TO"}} {{consignee}}</h3><span class="zav-badge">{{state}}</span></header>
<dl class="zav-facts">
${fact('INV_NO', 'sellerInvoiceNo')}
${fact('DISP_DATE', 'toDate shipped_at')}
{{#if deliveryDate}}${fact('DELV_DATE_TEMP', 'toDate deliveryDate')}{{/if}}
</dl>
<dl class="zav-facts">
{{#each items}}
<div><dt>{{title}}: </dt><dd>{{quantity}}{{#if refused}} ({{getBundleValue "fulfilment" "QTY_REFUSED"}}: {{refused}}){{/if}}</dd></div>
{{/each}}
</dl>
</section>
{{/each}}
{{else}}
<p class="no-data-alert">{{getBundleValue "fulfilment" "NO_AVAIL_ORDERS"}}</p>
{{/each}}</div>`);

/** Returns what each consignee has received or still expects. Services have a log in place of deliveries. */
const deliveriesOf = ({ offering_type, consignees, order_items }: Order, context: Context) =>
  (offering_type === 'goods' ? consignees : []).flatMap(({ shipping_address, shipments }) =>
    shipments.filter(isDispatch).map((shipment) => ({
      ...shipment,
      consignee: shipping_address.name,
      state: inUserLanguage(stateOf(shipment), context),
      items: shipment.shipment_items.map(({ order_item_id, quantity, rejectedQty }) => ({
        title: order_items.find(({ id }) => id === order_item_id)?.title,
        quantity,
        // A server may write 0 as a text, which counts as a value in a template.
        ...(rejectedQty && { refused: rejectedQty }),
      })),
    })),
  );

/** Users who don't sell the order can only read this. For services the app has the seller's screen. */
export const partiesDetails = widget(detailsId, 'TEMPLATE', {
  ...withoutHeader,
  view: { ...detailsView, TEMPLATE_CONFIG: screen },
  // The offering type is taken out so that the record sent to the app lacks it, then put back just
  // for deliveriesOf, which needs it to tell goods from services. The new stageCaption replaces
  // the order's own, since it follows the spread.
  records: (fields, context) =>
    askedOrder(fields, context).map(({ offering_type, ...order }) => ({
      ...order,
      stageCaption: inUserLanguage(stageForParties(order), context),
      deliveries: deliveriesOf({ offering_type, ...order }, context),
    })),
});
