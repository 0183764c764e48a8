/*
 * Answers the app's questions about the bank guarantee that covers a seller's charges. Two
 * operations concern one order and reach it through its number, so they run as steps of its
 * seller. The other two list the ledger and the challans for an organisation and share one check
 * of role and organisation. In both cases the result is wrapped as a record for a list's view.
 */
import type { Action } from '../../../core/feature';
import type { Context } from '../../../core/marketplace';
import { onlyFor, ownOrganisation } from '../../../core/sessions/roles';
import { recordAnswer } from '../../../core/transport/envelopes';
import type { Fields } from '../../../core/transport/request';
import type { ChargeGuarantee } from '../records/chargeGuarantee';
import { done, refused } from '../records/outcome';
import { SELLER } from '../records/parties';
import { ordersOf } from '../state';
import { inViewBySeller } from './bySeller';

/** Makes a list for the seller's organisation. The app shows the answer "Data not found" as an empty list. */
const ofOrganisation = (rows: (guarantee: ChargeGuarantee) => object): Action =>
  onlyFor(['seller'], ({ organization_id }: Fields, context: Context) =>
    recordAnswer(
      ownOrganisation(context, organization_id) === SELLER.orgId
        ? { ...done(''), data: rows(ordersOf(context).chargeGuarantee) }
        : refused('Data not found'),
    ),
  );

/** The operations on the bank guarantee for the charges on orders. */
export const chargeGuarantee: Record<string, Action> = {
  'CHECK_EPBG_STATUS / VDF_CODE': inViewBySeller('orderNo', (orderNo, _, context) => {
    const orders = ordersOf(context);
    // The change looks up the order and refuses an unknown number, so the callback can rely on
    // having one. The cover is worked out at the time of the request, as it moves on when the bank
    // confirms.
    return orders.change(orderNo, (order) => ({
      ...done(''),
      epbg_status: orders.chargeGuarantee.coverOf(order),
    }));
  }),
  'REQUEST_EPBG / VDF_CODE': inViewBySeller('orderNo', (orderNo, _, context) => {
    const orders = ordersOf(context);
    // The outcome of the request is passed on unchanged, including the refusal of a second request
    // for the same order.
    return orders.change(orderNo, (order) => orders.chargeGuarantee.request(order));
  }),
  'GET_LEDGER_DETAILS_OF_SELLER / VDF_CODE': ofOrganisation(({ ledger }) => ({
    ledger_details: ledger,
  })),
  'GET_CHALLAN_BY_ORGANIZATION_ID / VDF_CODE': ofOrganisation(({ challans }) => ({
    challan_details: challans,
  })),
};
