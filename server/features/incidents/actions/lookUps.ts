/*
 * Answers the requests with which a form looks up the parties of an order or a bid. Both actions
 * read a number from the form, find the order behind it with the request's context, and describe
 * its buyer together with the constant `SELLER`. A failed lookup is returned as an ordinary answer
 * and not thrown, so the form gets a message that it can show.
 */
import type { Action } from '../../../core/feature';
import { hasRole } from '../../../core/sessions/roles';
import type { Order } from '../../orders/records/order';
import { SELLER } from '../../orders/records/parties';
import { dispatchesOf } from '../../orders/records/shipments';
import { findOrderFor } from '../../orders/state';
import { findBid } from '../raising/onOrder';
import { buyerContact, sellerContact } from '../records/contacts';
import { textIn } from '../steps/step';
import { readForm } from './request';

/** With this code the app recognises a lookup without a result. */
const notFound = (message: string) => ({ responseCode: 'FAILURE', message });

/**
 * Both lookups share these fields. The contact is found by the department's name alone, so the
 * person who placed the order plays no part in it.
 */
function buyerDetails({ buyer }: Order) {
  const { ministry, organisation, office, email, mobile } = buyerContact(buyer.departmentName);
  return {
    ministry_name: ministry,
    department_name: buyer.departmentName,
    organization_name: organisation,
    office_zone_name: office,
    buyer_emailId: email,
    buyer_mobileNumber: mobile,
  };
}

function sellerDetails() {
  const { email, mobile } = sellerContact(SELLER.orgId);
  return {
    seller_organizationName: SELLER.name,
    seller_emailId: email,
    seller_mobileNumber: mobile,
  };
}

/**
 * An order without consignees still gets a `buyer_post_id`, as an empty text. `shipmentNo` is a
 * list with one number for each dispatch.
 */
const orderDetails = (order: Order) => ({
  ...buyerDetails(order),
  ...sellerDetails(),
  order_no: order.contract_number,
  buyer_firstName: order.buyer.name,
  seller_firstName: SELLER.name,
  buyer_organizationName: buyerContact(order.buyer.departmentName).organisation,
  division_name: order.buyer.city,
  office_zone_Id: order.buyer.city,
  buyer_qev_user_id: order.buyer.name,
  buyer_post_id: order.consignees[0]?.post_id ?? '',
  seller_qev_id: order.seller.qev_seller_id,
  seller_organizationId: SELLER.orgId,
  shipmentNo: dispatchesOf(order).map(({ number }) => number),
});

const lookUpOrder: Action = (fields, context) => {
  const orderNo = textIn(readForm(fields), 'ORDER_NO');
  const order = findOrderFor(context, orderNo);
  return order
    ? { responseCode: 'SUCCESS', ORDER_DETAILS: orderDetails(order) }
    : notFound(`You have no order "${orderNo}".`);
};

const lookUpBid: Action = (fields, context) => {
  // The role is checked before the search, so other users get the same answer whether or not the
  // bid exists.
  if (!hasRole(context.user, 'admin')) return notFound('This is for administrators only.');
  const bidNo = textIn(readForm(fields), 'BID_LOOKUP');
  const order = findBid(context, bidNo);
  if (!order) return notFound(`There is no bid "${bidNo}".`);
  // The ids and the names are parallel lists, here with one entry each for the same seller.
  return {
    responseCode: 'SUCCESS',
    message: '',
    BID_DATA: {
      BID_DETAILS: {
        COMP_IDS: [SELLER.orgId],
        SELLER_NAMES: [SELLER.name],
        BUYER_DETAILS: buyerDetails(order),
        SELLER_DETAILS: sellerDetails(),
      },
    },
  };
};

/** The lookups with which a form fills in the parties. */
export const lookUps: Record<string, Action> = {
  'GET_ORDER_DETAILS / INCIDENT_VIEW': lookUpOrder,
  'GET_BID_DETAILS / INCIDENT_VIEW': lookUpBid,
};
