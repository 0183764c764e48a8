import { decodeTexts } from '../../common/values/decodeTexts';

/** An order and its parties. The template for both parties reads further fields. */
export interface OrderDetails {
  shipmentNo?: string[];
  [field: string]: unknown;
}

/** The field of the order for each of the form's fields. */
const sources = {
  BUYER_NAME: 'buyer_firstName',
  SELLER_NAME: 'seller_firstName',
  BUYER_MAIL_ID: 'buyer_emailId',
  SELLER_MAIL_ID: 'seller_emailId',
  BUYER_PHONE: 'buyer_mobileNumber',
  SELLER_PHONE: 'seller_mobileNumber',
  MINISTRY: 'ministry_name',
  SELLER_ORG: 'seller_organizationName',
  BUYER_ORG: 'buyer_organizationName',
  BUYER_DEPT: 'department_name',
  OFFICE_ZONE: 'office_zone_name',
  DIVISION_NAME: 'division_name',
  contract_number: 'order_no',
  buyer_parent_id: 'office_zone_Id',
  buyer_qev_user_id: 'buyer_qev_user_id',
  buyer_post_id: 'buyer_post_id',
  seller_qev_user_id: 'seller_qev_id',
  seller_organization_id: 'seller_organizationId',
};

/** Returns the form's values for an order. Without an order, all these fields are empty. */
export const incidentValues = (order: OrderDetails = {}): [fieldId: string, value: unknown][] =>
  Object.entries(sources).map(([fieldId, source]) => [fieldId, decodeTexts(order[source] ?? '')]);
