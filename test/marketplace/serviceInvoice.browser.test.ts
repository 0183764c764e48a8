import { expect, test, vi } from 'vitest';
import { Class } from '#core/classes/class';
import { VFLR } from '#core/registries/handlerRegistries';
import type { FormManager } from '#forms/manager/formManager';
import { userDetails } from '#marketplace/common/session/userDetails';
import { ServiceInvoiceListener } from '#marketplace/services/invoices/form/invoiceListener';
import { serviceStore } from '#marketplace/services/serviceStore';
import { watchDialogs } from '../market/dialogs';
import { openMarket } from '../market/market';
import { replace } from '../replace';
import { openForm } from '../suites/forms/stage';
import { phone } from '../suites/phone/forms/driver';

const previews = { LOG_API: 'GENERATE_SERVICE_INVOICE_PREVIEW' };
const tryAgain = 'Something went wrong. Please try again.';

async function openInvoice() {
  const market = await openMarket();
  userDetails.setDetails({
    companyAddress: [{ address: '1 Sample Street, Pune' }, { address: '7 Depot Road, Surat' }],
    companyBankDetails: [{ bankName: 'Old Bank' }, { bankName: 'Bank', primaryAccount: 'true' }],
  });
  Object.assign(serviceStore, {
    SELECTED_ORDER: {
      contract: { number: 'CN-1' },
      order_items: [{ id: 191 }],
      consignees: [{ qev_user_id: 7, post_id: 'C1', parentShipment: { number: 'P1' } }],
    },
    SELECTED_ORDER_ITEM_ID: '191',
    SELECTED_CONSIGNEE_ID: '7',
    billingCycles: [{ billing_cycle_id: 70 }, { billing_cycle_id: 71, billing_cycle_number: 2 }],
    billingCycleId: '71',
    billingCycleName: 'Month - 2',
    billingCycleSubTotal: 13500,
    billedService: { contract_number: 'CN-1', order_item_id: '191', consignee_qev_id: '7' },
  });
  const form = await openForm({ formId: 'SERVICE_INVOICE_CREATION_FORM', mode: undefined });
  const field = (itemId: string) => phone.field(form, itemId);
  const shown = (...itemIds: string[]) => itemIds.map((itemId) => field(itemId).shown());
  await vi.waitFor(() => expect(shown('SERVICE_TOTAL_AMOUNT_DUE')).toEqual(['13,500.00']));
  const button = field('SERVICE_INVOICE_PREVIEW_BTN');
  return {
    market,
    dialogs: watchDialogs(),
    field,
    shown,
    enter: async (entries: Record<string, string>) => {
      for (const [itemId, text] of Object.entries(entries)) await field(itemId).enter(text);
    },
    preview: () => button.control().click(),
    untilFree: () => vi.waitFor(() => expect(button.isEnabled()).toBe(true)),
  };
}

test('the totals follow each amount, except a refused one', async () => {
  const { field, shown, enter } = await openInvoice();
  expect(shown('ORDER_NO', 'BILLING_CYCLE_NAME', 'SUB_TOTAL')).toEqual([
    'CN-1',
    'Month - 2',
    '13,500.00',
  ]);
  await enter({ CGST: '1215', FREIGHT_CGST: '9', OTHER_CHARGES: '0.2' });
  const totals = () => shown('TAXES_OTHERS', 'FREIGHT_GST', 'SERVICE_TOTAL_AMOUNT_DUE');
  expect(totals()).toEqual(['1,215.00', '9.00', '14,724.20']);
  await enter({ CESS: '-1' });
  expect([field('CESS').message(), ...totals()]).toEqual([
    'Invalid amount',
    '1,215.00',
    '9.00',
    '14,724.20',
  ]);
  await enter({ CESS: '1', OTHER_CHARGES: '' });
  expect([field('CESS').message(), ...shown('OTHER_CHARGES', 'TOTAL_AMOUNT')]).toEqual([
    '',
    '',
    '14,716.00',
  ]);
});

test('each check has its own message, and nothing is sent until all hold', async () => {
  const { market, dialogs, enter, preview, untilFree } = await openInvoice();
  const missing = 'Please fill all the required fields.';
  const expectMessage = async (message: string) => {
    preview();
    await untilFree();
    expect(dialogs.splice(0)).toMatchObject([{ title: 'Error', message }]);
  };
  await expectMessage(missing);
  await enter({ Invoice_NO: 'SV-2', BILLING_ADDRESS: '1', CESS: '-1' });
  await expectMessage(missing);
  await enter({ CESS: '', OTHER_CHARGES: '0.01' });
  await expectMessage('Please provide remarks for other charges.');
  await enter({ OTHER_CHARGES_REMARKS: 'Keys' });
  serviceStore.SELECTED_ORDER_ITEM_ID = '192';
  await expectMessage(tryAgain);
  serviceStore.SELECTED_ORDER_ITEM_ID = '191';
  serviceStore.billingCycles = [];
  await expectMessage(tryAgain);
  userDetails.setDetails({});
  await expectMessage(
    'You have not specified a Primary bank account in your Seller profile. Please update your profile.',
  );
  expect(await market.requests(previews)).toEqual([]);
});

test('two taps ask for one preview, and a lost answer is told once', async () => {
  const { market, dialogs, field, enter, preview, untilFree } = await openInvoice();
  await enter({ Invoice_NO: 'SV-2', BILLING_ADDRESS: '1' });
  const letGo = await market.hold(previews, { status: 503 });
  preview();
  preview();
  const [sent] = await market.untilRequested(previews);
  expect(field('SERVICE_INVOICE_CANCEL_BTN').isEnabled()).toBe(false);
  await letGo();
  await untilFree();
  expect(dialogs).toMatchObject([{ title: 'Error', message: tryAgain }]);
  expect(await market.requests(previews)).toHaveLength(1);
  expect(JSON.parse(sent?.fields.invoiceDetails ?? '')).toMatchObject({
    billing_cycle_number: 2,
    consignee_post_id: 'C1',
    account_details: '{"bankName":"Bank","primaryAccount":"true"}',
    billing_address: '{"address":"7 Depot Road, Surat"}',
  });
});

test('the listener of a script adds to what is sent, and takes the answer', async () => {
  const previewInvoiceSuccessHandler = vi.fn();
  const { parseServiceInvoiceData } = ServiceInvoiceListener.prototype;
  const Own = Class(ServiceInvoiceListener, {
    parseServiceInvoiceData(this: ServiceInvoiceListener, form: FormManager) {
      return { ...parseServiceInvoiceData.call(this, form), cost_centre: 'C-9' };
    },
    previewInvoiceSuccessHandler,
  });
  replace(VFLR, 'getListener', () => Own);
  const { market, enter, preview } = await openInvoice();
  const result = { responseCode: 'SUCCESS', invoice_html: 'PGI+' };
  await market.answer(previews, { json: { response: { value: { ALL_RECORDS: [result] } } } });
  await enter({ Invoice_NO: 'SV-2', BILLING_ADDRESS: '1' });
  preview();
  const [sent] = await market.untilRequested(previews);
  const details = { cost_centre: 'C-9', billing_cycle_number: 2 };
  expect(JSON.parse(sent?.fields.invoiceDetails ?? '')).toMatchObject(details);
  await vi.waitFor(() => expect(previewInvoiceSuccessHandler).toHaveBeenCalledOnce());
  const [[answer]] = previewInvoiceSuccessHandler.mock.calls as [[object]];
  expect(answer).toMatchObject({ response: { value: { ALL_RECORDS: [result] } } });
});
