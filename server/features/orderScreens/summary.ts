import { plainColumn, plainList } from '../../builders/plainList';
import { forDevice, templateTile, withoutHeader } from '../../builders/screenTemplates';
import type { Widget } from '../../builders/widgets';
import { chosen, layout, workspace } from '../../builders/workspaces';
import type { User } from '../../core/sessions/user';
import { askedOrder } from './askedOrder';
import { dispatchRows } from './dispatches';

/** Nothing is wrong with the seller's bank account. */
const account = {
  validBankDetails: 'YES',
  seller_pfms_code: 'PFMS-1',
  multi_prim_acnt: 'NO',
  pfmsBankStatus: 'Verified',
  paymentAttemptStatus: 'Success',
};

const orderDetails = (user: User) =>
  templateTile('ORDER_SUM_FULL_APP', forDevice(user, 'zavordersummary', 'zavordersummary_mobile'), {
    ...withoutHeader,
    view: { VIEW_ID: 'ORDER_SUM_FULL_VIEW', VIEW_DISPLAY_NM: 'ORDER_SUM_FULL_VIEW' },
    records: askedOrder,
    additionalData: { ADDL_LIST_CONFIG: { ...account, editInvoiceEnabled: 'Y' } },
  });

/** A tap on a dispatch opens the form that records its delivery. */
const proofOfDelivery = plainList(
  'INVOICE_DETAILS_APP',
  [
    plainColumn('SERIAL_NO'),
    plainColumn('INVOICE_NO'),
    plainColumn('shipment_number', 'SHIPMENT_NUMBER'),
    plainColumn('DISPATCHED_ON', 'DISPATCHED_ON', 'date'),
    plainColumn('STATE', 'SHIPMENT_STATE'),
  ],
  (fields, context) => askedOrder(fields, context).flatMap(dispatchRows),
);

export const summaryWidgets = (user: User): Widget[] => [orderDetails(user), proofOfDelivery];

export const summaryWorkspace = (widgets: Map<string, Widget>) =>
  workspace('ORDER_SUMMARY', [
    layout('ORDER_SUMMARY_SWS', chosen(widgets, 'ORDER_SUM_FULL_APP', proofOfDelivery.id), {
      LAYOUT_DISPLAY_NM: 'LBL_ORDER_SUMMARY',
    }),
  ]);
