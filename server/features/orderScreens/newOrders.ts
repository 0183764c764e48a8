/*
 * Builds the dashboard list of orders that wait for the seller's acceptance. The rows are worked
 * out from the marketplace context when the list asks for them: the user's orders are filtered by
 * stage and status, then turned into records. The template follows the user's device, so the
 * widget is made per user.
 */
import { plainColumn, plainList } from '../../builders/plainList';
import { forDevice, templateFile } from '../../builders/screenTemplates';
import type { Widget } from '../../builders/widgets';
import type { User } from '../../core/sessions/user';
import { orderRecord } from '../orders/orderRecord';
import type { Order } from '../orders/records/order';
import { HOURS_TO_ACCEPT } from '../orders/records/orderState';
import { ordersFor } from '../orders/state';

/** The row template reads cells by index, so this order must not change. */
const columnIds = 'contract_number buyer total order_items stageCaption confirmed_at noData'.split(
  ' ',
);

/**
 * Both tests are needed, because an expired order can still be at the stage OrderPlaced and would
 * otherwise stay in the list.
 */
const waitsForAcceptance = ({ wfStage, wfStatus }: Order) =>
  wfStage === 'OrderPlaced' && wfStatus !== 'OrderExpired';

/** Shows on the dashboard which orders the seller still has to accept. */
export function newOrders(user: User): Widget {
  const TEMPLATE_ID = forDevice(user, 'view-order', 'view-order_mobile');
  const list = plainList(
    'NEW_ORDERS_APP',
    columnIds.map((id) => plainColumn(id)),
    (_, context) =>
      ordersFor(context)
        .filter(waitsForAcceptance)
        .map((order) => orderRecord(order, context)),
    { TEMPLATE_ID, TEMPLATE_CONFIG: templateFile(TEMPLATE_ID), FLD_RECORDS_PER_PAGE: '45' },
  );
  // The spread comes first, so this additionalData replaces one that the list may have. The limit
  // goes out as text: 48 hours would become "48 HOUR".
  return {
    ...list,
    additionalData: { ADDL_LIST_CONFIG: { orderExpireDuration: `${HOURS_TO_ACCEPT} HOUR` } },
  };
}
