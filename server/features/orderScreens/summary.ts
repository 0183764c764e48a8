/*
 * Assembles the order summary page from the details of an order and the list of its dispatches.
 * The user's role decides twice: which details widget is made, and whether the dispatch list is
 * placed on the page. The two functions work together through widget ids, because the workspace
 * picks its widgets from a map.
 */
import { plainColumn, plainList } from '../../builders/plainList';
import { forDevice, templateTile, withoutHeader } from '../../builders/screenTemplates';
import type { Widget } from '../../builders/widgets';
import { chosen, layout, workspace } from '../../builders/workspaces';
import { hasRole } from '../../core/sessions/roles';
import type { User } from '../../core/sessions/user';
import { inUserLanguage } from '../../core/startUp/texts';
import { orderRecord } from '../orders/orderRecord';
import { askedOrder } from './askedOrder';
import { dispatchRows } from './dispatches';
import { detailsId, detailsView, partiesDetails } from './partiesDetails';

/** The flags of a seller's bank account without any faults. */
const account = {
  validBankDetails: 'YES',
  seller_pfms_code: 'PFMS-1',
  multi_prim_acnt: 'NO',
  pfmsBankStatus: 'Verified',
  paymentAttemptStatus: 'Success',
};

/**
 * Made per user, because the template depends on the device. The account flags go along as list
 * configuration, not as part of a record.
 */
const sellersDetails = (user: User) =>
  templateTile(detailsId, forDevice(user, 'zavordersummary', 'zavordersummary_mobile'), {
    ...withoutHeader,
    view: detailsView,
    records: (fields, context) =>
      askedOrder(fields, context).map((order) => orderRecord(order, context)),
    additionalData: { ADDL_LIST_CONFIG: { ...account, editInvoiceEnabled: 'Y' } },
  });

/** A tap on a dispatch opens the form that records its delivery. */
const proofOfDelivery = plainList(
  'INVOICE_DETAILS_APP',
  [
    plainColumn('SERIAL_NO'),
    plainColumn('INVOICE_NO', 'INVOICE_NO', 'string', { FLD_DD_REQ_IND: 'Y' }),
    plainColumn('shipment_number', 'SHIPMENT_NUMBER'),
    plainColumn('DISPATCHED_ON', 'DISPATCHED_ON', 'date'),
    plainColumn('STATE', 'SHIPMENT_STATE'),
  ],
  (fields, context) =>
    askedOrder(fields, context)
      .flatMap(dispatchRows)
      .map((row) => ({ ...row, STATE: inUserLanguage(row.STATE, context) })),
);

/**
 * Exactly one details widget is made, since both versions have the same id. The dispatch list is
 * made for other users as well, although their workspace does not place it.
 */
export const summaryWidgets = (user: User): Widget[] => [
  hasRole(user, 'seller') ? sellersDetails(user) : partiesDetails,
  proofOfDelivery,
];

export function summaryWorkspace(user: User, widgets: Map<string, Widget>) {
  // This role test must agree with the one in summaryWidgets. Users who are not sellers get no
  // list from which a delivery could be recorded.
  const shown = hasRole(user, 'seller') ? [detailsId, proofOfDelivery.id] : [detailsId];
  return workspace('ORDER_SUMMARY', [
    layout('ORDER_SUMMARY_SWS', chosen(widgets, ...shown), {
      LAYOUT_DISPLAY_NM: 'LBL_ORDER_SUMMARY',
    }),
  ]);
}
