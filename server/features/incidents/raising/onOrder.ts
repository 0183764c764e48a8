/*
 * Turns a form about an order or a bid into the fields of an incident, or into a text that says
 * why it cannot be raised. An order is looked up for the current user, while a bid is open to
 * administrators only and is reached through the order with its number. Both ways take the parties
 * and the category from that order and the reason from the list for the accused side.
 */
import type { Context } from '../../../core/marketplace';
import { hasRole } from '../../../core/sessions/roles';
import type { Order } from '../../orders/records/order';
import { SELLER } from '../../orders/records/parties';
import { dispatchesOf } from '../../orders/records/shipments';
import { findOrderFor, ordersOf } from '../../orders/state';
import type { Accused } from '../incident';
import { categoryOf } from '../records/catalogue';
import { textIn } from '../steps/step';
import { NO_REASON, type ReadReport, reasonFacts } from './report';

/** The parties are those of the order, whatever the form sends. */
function orderFacts(order: Order) {
  const { category_id, name } = categoryOf(order);
  return {
    OFFERING_TYPE: order.offering_type,
    PRODUCT_CATEGORY_ID: category_id,
    PRODUCT_CATEGORY_NAME: name,
    BUYER_NAME: order.buyer.name,
    BUYER_DEPARTMENT: order.buyer.departmentName,
    SELLER_ORG_ID: SELLER.orgId,
    SELLER_NAME: SELLER.name,
  };
}

/** A party can only accuse the other one. */
function accusedBy({ user }: Context, chosen: string): Accused | undefined {
  // The role decides for sellers and buyers, so the choice in the form counts only for other
  // users. Anything but the two sides then gives undefined, which onOrder refuses.
  if (hasRole(user, 'seller')) return 'BUYER';
  if (hasRole(user, 'buyer')) return 'SELLER';
  return chosen === 'BUYER' || chosen === 'SELLER' ? chosen : undefined;
}

/** What the list of shipments sends for its entry "Select". */
const noShipment = '-1';

export const onOrder: ReadReport = (data, context) => {
  const orderNo = textIn(data, 'ORDER_NO');
  const order = findOrderFor(context, orderNo);
  if (!order) return `You have no order "${orderNo}".`;
  const { contract_number } = order;
  const accused = accusedBy(context, textIn(data, 'RAISED_AGNST'));
  if (!accused) return 'Please choose against whom the incident is raised.';
  // The form has a reason field for each side: if the buyer is accused, the id is read from
  // REASON_BUYER.
  const reason = reasonFacts(accused, data[`REASON_${accused}`], `order ${contract_number}`);
  if (!reason) return NO_REASON;
  // A blank field and "-1" both end up as "-1". Otherwise the search for duplicates, which
  // compares SHIPMENT_NO, would take them for different matters.
  const shipmentNo = textIn(data, 'SHIPMENT_NO') || noShipment;
  const isShipment = dispatchesOf(order).some(({ number }) => number === shipmentNo);
  if (shipmentNo !== noShipment && !isShipment) {
    return `Order ${contract_number} has no shipment "${shipmentNo}".`;
  }
  return {
    ...orderFacts(order),
    ...reason,
    INCIDENT_FOR: 'CONTRACT',
    ORDER_NO: contract_number,
    SHIPMENT_NO: shipmentNo,
    RAISED_AGAINST_ROLE: accused,
    INCIDENT_DESC: textIn(data, 'INCIDENT_DESC'),
  };
};

/** Finds a bid by the order that it has become. */
export const findBid = (context: Context, bidNo: string): Order | undefined =>
  ordersOf(context).all.find(({ bid_number }) => bidNo !== '' && bid_number === bidNo);

export const onBid: ReadReport = (data, context) => {
  if (!hasRole(context.user, 'admin')) return 'This is for administrators only.';
  const bidNo = textIn(data, 'BID_LOOKUP');
  const order = findBid(context, bidNo);
  if (!order) return `There is no bid "${bidNo}".`;
  // Only this seller can be accepted, because orderFacts names it as the seller of every order.
  if (textIn(data, 'BID_SELLERS_DROPDOWN') !== SELLER.orgId) return 'Please choose a seller.';
  const reason = reasonFacts('SELLER', data.REASON_SELLER, `bid ${bidNo}`);
  if (!reason) return NO_REASON;
  // The empty ORDER_NO below keeps makeIncident from filling in its default order number.
  return {
    ...orderFacts(order),
    ...reason,
    INCIDENT_FOR: 'BID',
    ORDER_NO: '',
    BID_NO: bidNo,
    RAISED_AGAINST_ROLE: 'SELLER',
    INCIDENT_DESC: textIn(data, 'INCIDENT_DESC'),
  };
};
