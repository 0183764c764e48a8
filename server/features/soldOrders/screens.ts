/*
 * Defines the seller's list of orders and the popup with the details of one. Both take their
 * records from the order state for the user of the request and turn them into flat fields. The
 * popup's fields are filled into an inline template, so a name in `inDetail` or `inRow` has to
 * match the one in `facts`.
 */
import { plainColumn, plainList } from '../../builders/plainList';
import { inlineTemplate, widget } from '../../builders/widgets';
import { layout, workspace } from '../../builders/workspaces';
import { inUserFormat } from '../../core/startUp/formats';
import type { Settings } from '../../core/startUp/preferences';
import { dayText } from '../orders/invoices/paper';
import { inRupees } from '../orders/records/money';
import type { Order } from '../orders/records/order';
import { findOrderFor, ordersFor } from '../orders/state';

/**
 * The total stays a plain number, as the list's float column expects. `inDetail` adds it again as
 * text in rupees.
 */
const inRow = (order: Order) => ({
  ORDER_NUMBER: order.contract_number,
  ORDER_BUYER: order.buyer.name,
  ORDER_STAGE: order.stageCaption,
  ORDER_TOTAL: order.total.value,
});

const inDetail = (order: Order, settings: Settings) => ({
  ...inRow(order),
  TOTAL_TEXT: inRupees(order.total.value, settings),
  DEPARTMENT: order.buyer.departmentName,
  PLACED_ON: inUserFormat(dayText(order.confirmed_at), settings),
  GOODS: order.order_items.map(({ title, quantity, total }) => ({
    TITLE: title,
    QUANTITY: quantity,
    PRICE: inRupees(total.value, settings),
  })),
});

const orders = plainList(
  'SOLD_ORDERS_APP',
  [
    plainColumn('ORDER_NUMBER', 'ORDER_NUMBER', 'string', { FLD_DD_REQ_IND: 'Y' }),
    plainColumn('ORDER_STAGE'),
    plainColumn('ORDER_TOTAL', 'ORDER_TOTAL', 'float'),
    plainColumn('ORDER_BUYER'),
  ],
  (_, context) => ordersFor(context).map(inRow),
);

/**
 * `#each` repeats its part for each entry of GOODS, and inside it the names refer to that entry.
 */
const facts = inlineTemplate(`<div>
<section class="market-one"><div>
<h2>{{ORDER_NUMBER}}</h2>
<p>{{ORDER_STAGE}}</p>
<dl>
<dt>Buyer</dt><dd>{{ORDER_BUYER}}, {{DEPARTMENT}}</dd>
<dt>Placed on</dt><dd>{{PLACED_ON}}</dd>
<dt>Content</dt><dd>{{#each GOODS}}<div>{{QUANTITY}} × {{TITLE}}, {{PRICE}}</div>{{/each}}</dd>
<dt>Total</dt><dd class="market-price">{{TOTAL_TEXT}}</dd>
</dl>
</div></section>
</div>`);

const order = widget('SOLD_ORDER_APP', 'TEMPLATE', {
  view: { VIEW_DISPLAY_NM: 'LBL_SOLD_ORDER_APP', FLD_TOOLS_LIST: '', TEMPLATE_CONFIG: facts },
  // The number comes from the parameters of the launch. Without one, or if this user has no such
  // order, the popup gets no records instead of an error.
  records: ({ ORDER_NUMBER = '' }, context) => {
    const found = findOrderFor(context, ORDER_NUMBER);
    return found ? [inDetail(found, context.settings)] : [];
  },
});

export const soldOrderWidgets = [orders, order];

/**
 * The layout holds the list alone. The detail widget opens as a popup, so it needs to be among the
 * exported widgets but not here.
 */
export const soldOrdersWorkspace = workspace('SOLD_ORDERS_WS', [layout('SOLD_ORDERS', [orders])]);
