import type { Context } from '../../../core/marketplace';
import { onlyFor } from '../../../core/sessions/roles';
import type { Fields } from '../../../core/transport/request';
import { SELLER } from '../../orders/records/parties';
import { ordersFor, ordersOf } from '../../orders/state';
import { CATALOGUE, findOffer } from '../records/catalogue';

/** Serves the user's orders, on which an incident can be raised. */
export const orderRecords = {
  records: ({ contract_number }: Fields, context: Context) =>
    ordersFor(context)
      .filter((order) => !contract_number || order.contract_number === contract_number)
      .map((order) => ({
        ORDER_NO: order.contract_number,
        BUYER_NAME: order.buyer.departmentName,
        SELLER_NAME: SELLER.name,
        ORDER_STAGE: order.stageCaption,
        ORDER_TOTAL: order.total.value,
      })),
};

/** Serves the bids that have become orders. */
export const bidRecords = {
  records: onlyFor(['admin'], (_: Fields, context: Context) =>
    ordersOf(context)
      .all.filter(({ bid_number }) => bid_number)
      .map(({ bid_number, buyer }) => ({
        BID_NO: bid_number,
        BUYER_NAME: buyer.departmentName,
        SELLER_NAME: SELLER.name,
      })),
  ),
};

/** Serves the offers of the catalogue as rows of a list. */
export const offerRecords = {
  records: CATALOGUE.map(({ PRODUCT_DETAILS: offer, SELLERS }) => ({
    PRODUCT_ID: offer.catalog_id,
    PRODUCT_NAME: offer.title,
    CATEGORY: offer.category.name,
    SELLERS: SELLERS.map(({ seller_details }) => seller_details.name).join(', '),
  })),
};

/** Serves the offer that a request names, with its sellers and specifications. */
export const offerRecord = {
  records: ({ PRODUCT_ID }: Fields) => [findOffer(PRODUCT_ID) ?? []].flat(),
};
