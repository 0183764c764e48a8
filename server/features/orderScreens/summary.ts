import { plainColumn, plainList } from '../../builders/plainList';
import { forDevice, templateTile, withoutHeader } from '../../builders/screenTemplates';
import { inlineTemplate, type Widget, widget } from '../../builders/widgets';
import { chosen, layout, workspace } from '../../builders/workspaces';
import { hasRole } from '../../core/sessions/roles';
import type { User } from '../../core/sessions/user';
import { inUserLanguage } from '../../core/startUp/texts';
import { withCaptions } from '../orders/captions';
import { stageForParties } from '../orders/partyOrders';
import { askedOrder } from './askedOrder';
import { dispatchRows } from './dispatches';

/** The flags of a seller's bank account without any faults. */
const account = {
  validBankDetails: 'YES',
  seller_pfms_code: 'PFMS-1',
  multi_prim_acnt: 'NO',
  pfmsBankStatus: 'Verified',
  paymentAttemptStatus: 'Success',
};

const detailsId = 'ORDER_SUM_FULL_APP';
const detailsView = { VIEW_ID: 'ORDER_SUM_FULL_VIEW', VIEW_DISPLAY_NM: 'ORDER_SUM_FULL_VIEW' };

const sellersDetails = (user: User) =>
  templateTile(detailsId, forDevice(user, 'zavordersummary', 'zavordersummary_mobile'), {
    ...withoutHeader,
    view: detailsView,
    records: (fields, context) =>
      askedOrder(fields, context).map((order) => withCaptions(order, context)),
    additionalData: { ADDL_LIST_CONFIG: { ...account, editInvoiceEnabled: 'Y' } },
  });

const fact = (key: string, value: string) =>
  `<div><dt>{{getBundleValue "fulfilment" "${key}"}}: </dt><dd>{{${value}}}</dd></div>`;

const partiesScreen = inlineTemplate(`<div class="zav-screen">{{#each records}}
<section class="zav-panel">
<header class="zav-panel__head"><h2>{{contract.number}}</h2><span class="zav-badge">{{stageCaption}}</span></header>
<dl class="zav-facts">
${fact('CONTRACT_DATE', 'toDate confirmed_at')}
${fact('BUYER', 'buyer.name')}
${fact('DEPARTMENT', 'buyer.departmentName')}
${fact('TOT_ORDER_VAL', 'amount total.value total.currency')}
</dl>
</section>
{{#each order_items}}
<section class="zav-panel">
<h3>{{title}}</h3>
<dl class="zav-facts">
${fact('QTY', 'quantity')}
${fact('UNIT_PRICE', 'amount unit_price.value unit_price.currency')}
${fact('TOT_VAL', 'amount total.value total.currency')}
</dl>
</section>
{{/each}}
{{else}}
<p class="no-data-alert">{{getBundleValue "fulfilment" "NO_AVAIL_ORDERS"}}</p>
{{/each}}</div>`);

/** Users who don't sell the order can only read this. For services the app has the seller's screen. */
const partiesDetails = widget(detailsId, 'TEMPLATE', {
  ...withoutHeader,
  view: { ...detailsView, TEMPLATE_CONFIG: partiesScreen },
  records: (fields, context) =>
    askedOrder(fields, context).map(({ offering_type: _, ...order }) => ({
      ...order,
      stageCaption: inUserLanguage(stageForParties(order), context),
    })),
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

export const summaryWidgets = (user: User): Widget[] => [
  hasRole(user, 'seller') ? sellersDetails(user) : partiesDetails,
  proofOfDelivery,
];

export function summaryWorkspace(user: User, widgets: Map<string, Widget>) {
  const shown = hasRole(user, 'seller') ? [detailsId, proofOfDelivery.id] : [detailsId];
  return workspace('ORDER_SUMMARY', [
    layout('ORDER_SUMMARY_SWS', chosen(widgets, ...shown), {
      LAYOUT_DISPLAY_NM: 'LBL_ORDER_SUMMARY',
    }),
  ]);
}
