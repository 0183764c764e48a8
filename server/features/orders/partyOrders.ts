/*
 * Shows orders to users who are not their seller, as a grid of ten records per page inside a
 * workspace. The records are made anew from the orders of the context whenever the grid asks for
 * them. Their keys repeat the names of the columns, so both must change together.
 */
import { plainColumn } from '../../builders/plainList';
import { inlineTemplate, widget } from '../../builders/widgets';
import { layout, workspace } from '../../builders/workspaces';
import { inUserLanguage } from '../../core/startUp/texts';
import type { Order } from './records/order';
import { SELLER } from './records/parties';
import { ordersFor } from './state';

/** The captions address the seller, so this rewords them for the other parties. */
export const stageForParties = ({ stageCaption }: Pick<Order, 'stageCaption'>): string =>
  stageCaption.replace('your payment', "the seller's payment");

/**
 * The contract number fills both places: the argument of the "order" action and the text of the
 * link.
 */
const orderLink = inlineTemplate(
  '<a class="order-summary-lnk" href="#" data-zav-do="order" data-zav-arg="{{tplData}}">{{tplData}}</a>',
);

/** Lists the orders for users who do not sell them. They can't act on them here. */
export const partyOrders = widget('PARTY_ORDERS_APP', 'CLASSIC_GRID', {
  view: {
    VIEW_DISPLAY_NM: 'LBL_ORDERS_WS',
    FLD_RECORDS_PER_PAGE: '10',
    FLD_COLUMN_LIST: [
      plainColumn('ORDER_NUMBER', 'ORDER_NUMBER', 'string', { FLD_COL_TEMPLATE: orderLink }),
      plainColumn('ORDER_SELLER'),
      plainColumn('ORDER_STAGE'),
      plainColumn('ORDER_TOTAL', 'ORDER_TOTAL', 'float'),
    ],
  },
  base: { WIDGET_HEADER_IND: 'N' },
  // The caption must be reworded before it is translated, because stageForParties looks for the
  // English words "your payment".
  records: (_, context) =>
    ordersFor(context).map((order) => ({
      ORDER_NUMBER: order.contract_number,
      ORDER_SELLER: SELLER.name,
      ORDER_STAGE: inUserLanguage(stageForParties(order), context),
      ORDER_TOTAL: order.total.value,
    })),
});

export const partyOrdersWorkspace = workspace('ORDERS_WS', [
  layout('PARTY_ORDERS', [partyOrders], { LAYOUT_DISPLAY_NM: 'LBL_ORDERS_WS' }),
]);
