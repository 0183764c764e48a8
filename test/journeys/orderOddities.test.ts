/*
 * Drives the order pages in a browser against a test server, covering text written by others, the
 * way back to the list, search, the dashboard, and controls that a substituted template offers.
 * The tests share the variable `stage`: a test fills it through openOrders, the helpers read it
 * when called, and afterEach closes it. A helper therefore works only once openOrders has
 * resolved. Server data and answers are set before the tap that asks for them, and atRest is
 * awaited where the page must settle before the next step.
 */
import { afterEach, expect, it } from 'vitest';
import { inlineTemplate, widget } from '#server/builders/widgets';
import { listAnswer, recordAnswer } from '#server/core/transport/envelopes';
import { expectNoLeftovers } from './leftovers';
import { attack } from './marketStage';
import { type OrderStage, openOrders } from './orderStage';

const contract = 'CN-2026-0010';

let stage: OrderStage;

afterEach(() => stage.close());

/**
 * Windows can stack, so the last one in the document is taken. The locator is built on each call
 * because `stage` is still empty when the module loads and changes with each test.
 */
const dialog = () => stage.page.getByRole('dialog').last();
/**
 * The `:visible` part leaves out the panels of unselected tabs. Without it the locator could match
 * several elements, which waitFor and innerText refuse.
 */
const panel = () => stage.page.locator('[role=tabpanel]:visible');
const field = (itemId: string) => stage.page.locator(`[name="${itemId}"]`);

async function openDetails(number: string) {
  await stage.card(number).getByText(number).tap();
  await panel().waitFor();
}

async function openTab(name: string) {
  await stage.page.getByRole('tab', { name }).tap();
  await stage.atRest();
}

it('what others have written stays text on all screens of an order', async () => {
  // The seller's address belongs to the user's details, so it has to be given when the stage
  // opens. The other texts are written into the order afterwards, before its details are opened.
  const companyAddress = [{ address: attack('seller'), state: 'Goa', gstin: attack('gstin') }];
  stage = await openOrders({ details: { userDetails: { companyAddress } } });
  const { page, server, tapTwice, acknowledge, atRest, card } = stage;
  // expect.fail never returns, so from here on the compiler knows that the order exists.
  const order = server.orders.find(contract) ?? expect.fail('There is no such order.');
  const { buyer, order_items, consignees } = order;
  Object.assign(buyer, { name: attack('buyer'), address: attack('office') });
  // If the item were missing, the title would go into a throwaway object, and the search for the
  // product text below would fail instead of this line.
  Object.assign(order_items[0] ?? {}, { title: attack('product') });
  Object.assign(consignees[0]?.shipping_address ?? {}, { address: attack('store') });
  // This goes to the second shipment. Following such an address would set window.hit, so the
  // Details window has to show it as plain text, without any link.
  Object.assign(consignees[0]?.shipments[1] ?? {}, { tracking_url: 'javascript:window.hit=1' });

  await openDetails(contract);
  // The shipment tab is not asked for the product's title, which is looked for in the Details
  // window instead.
  for (const [tab, origins] of [
    ['Product wise', ['buyer', 'office', 'product', 'store']],
    ['Consignee wise', ['buyer', 'office', 'product', 'store']],
    ['Shipment wise', ['buyer', 'office', 'store']],
  ] as const) {
    await openTab(tab);
    // Some texts are shown with capitals.
    const text = (await panel().innerText()).toLowerCase();
    // The panel's text is in lower case but the expected text is not converted, so attack must
    // return strings without capitals for a match.
    for (const origin of origins) expect(text).toContain(attack(origin));
  }
  await panel().getByText('Details', { exact: true }).tap();
  await dialog().getByText('javascript:window.hit=1').waitFor();
  expect(await dialog().innerText()).toContain(attack('product'));
  expect(await dialog().getByRole('link').count()).toBe(0);
  await stage.button('Close').last().tap();

  await stage.page.getByRole('button', { name: 'Regenerate' }).tap();
  // The choice succeeds only if an option carries the seller's text unaltered.
  await field('BILL_ADDR').selectOption(attack('seller'));
  // The preview travels as HTML in Base64. Unlike the texts above it is meant to be drawn as
  // markup, so the wait for 'Total' shows that it was drawn before window.hit is read at the end.
  const invoice_html = btoa(`<p>Total</p>${attack('preview')}`);
  server.answer({ INPUT_ACTION: 'GENRATE_INVOICE_PREVIEW' }, { json: { invoice_html } });
  await stage.button('Preview invoice').tap();
  await dialog().getByText('Total').waitFor();
  await stage.button('Cancel').tap();
  await stage.button('Back').tap();
  await stage.button('OK').tap();
  await panel().waitFor();
  await atRest();

  await tapTwice(page.locator('[data-widgetid="INVOICE_DETAILS_APP"]').getByText('INV-7'));
  await field('DELIVERY_DATE').fill('05/02/2026');
  // The date is filled in once, before the loop, so a refused update must leave the form ready for
  // a second attempt. A refusal opens a window to acknowledge, while success appears as an alert
  // on the page.
  for (const responseCode of ['FAIL', 'SUCCESS']) {
    const json = { responseCode, message: `Says ${responseCode}.${attack('message')}` };
    server.answer({ INPUT_ACTION: 'UPDATE_INVOICE' }, { json });
    await field('UPDATE_POD_BTN').tap();
    if (responseCode === 'FAIL') await acknowledge('Says FAIL.');
  }
  await page.locator('.alert-success').getByText('Says SUCCESS.').waitFor();
  // The message opens before the order is drawn anew, which replaces the link.
  await atRest();
  await page.locator('[data-item-id="gotoOrders"]').tap();
  await card(contract).getByText(attack('buyer')).first().waitFor();
  await atRest();
  // This comes last so that it covers all screens visited above. A full page load on the way would
  // clear the mark, and the check would then speak only for what came after it.
  expect(await page.evaluate('window.hit')).toBeUndefined();
});

it('the way back leads to the list as it was, and the details leave nothing behind', async () => {
  stage = await openOrders();
  const { page, atRest, card } = stage;
  await page.evaluate('vq.setLogEnable(false)');
  const stageSelect = page.locator('[data-item-id="selectionType"]');
  await stageSelect.selectOption('OrderPlaced');
  await atRest();
  await page.locator('[data-page="2"]').first().tap();
  await atRest();
  const contracts = () => page.locator('.order-summary-lnk').allInnerTexts();
  const shown = await contracts();
  // CN-2026-0001 is in the list as it first opens. Without this check, the comparison at the end
  // could also hold for a list that never left its beginning.
  expect(shown).not.toContain('CN-2026-0001');
  const [first = ''] = shown;
  await openDetails(first);
  // The function gets a bare object with a dataset in place of a tapped element. This opens a
  // second order directly from the first, so that the history holds two detail steps in a row.
  await page.evaluate(`launchOrderDetails({ dataset: { orderNo: '${contract}' } })`);
  await page.getByRole('heading', { name: contract }).waitFor();
  // The address names no order, and still each step shows its own.
  await page.goBack();
  await page.getByRole('heading', { name: first }).waitFor();
  await page.goForward();
  await page.getByRole('heading', { name: contract }).waitFor();
  // This control leads from the second order straight to the list, whereas goBack would show the
  // first order again.
  await page.locator('[data-item-id="gotoOrders"]').tap();
  await card(first).waitFor();
  await atRest();
  expect(await contracts()).toEqual(shown);
  expect(await stageSelect.inputValue()).toBe('OrderPlaced');

  // The round starts and ends at the list, so it leaves the page where it found it.
  await expectNoLeftovers(stage, async () => {
    await openDetails(first);
    await page.getByRole('heading', { name: 'Order details' }).waitFor();
    // Scrolling down hides the header. The round waits for that, since otherwise the last check,
    // that the header is visible again in the list, would prove nothing.
    await page.evaluate(() => scrollTo(0, 300));
    await page.locator('#HEADER_DIV.header_hide').waitFor();
    await page.goBack();
    await card(first).waitFor();
    expect(await page.locator('#HEADER_DIV:not(.header_hide)').isVisible()).toBe(true);
  });
});

it('a buyer comes back from an order to the same page of the list', async () => {
  stage = await openOrders({ userName: 'buyer1' });
  const { page, atRest } = stage;
  const links = page.locator('.order-summary-lnk');
  await page.locator('[data-page="2"]').first().tap();
  await atRest();
  const shown = await links.allInnerTexts();
  await links.last().tap();
  await page.getByRole('heading', { name: 'Order details' }).waitFor();
  await atRest();
  await page.goBack();
  await links.first().waitFor();
  await atRest();
  expect(await links.allInnerTexts()).toEqual(shown);
});

/**
 * All controls carry the same identifiers, so what a handler sends can be traced to them: the
 * diary request below must contain order item 21 and consignee C1.
 */
const control = (name: string, attributes: string) =>
  `<button ${attributes} data-contract-number="${contract}" data-order-item-id="21"
    data-consignee-id="C1" data-shipment-id="S1" data-shipment-number="S1">${name}</button>`;

/**
 * 'Too early' is the logDiary control without this attribute and is answered with a request to
 * fill in the date. 'Diary' has it and gets through.
 */
const started = 'data-service-start-date="1"';

/** None of the app's own templates has most of these controls. */
const otherTemplate = [
  '<a href="#" data-item-id="gotoOrders">Back to the list</a>',
  control('Too early', 'data-item-id="logDiary"'),
  control('Service invoices', `data-item-id="serviceInvoiceDetails" ${started}`),
  control('Identities', `data-item-id="consumableData" ${started}`),
  control('Diary', `data-item-id="logDiary" data-log-level="consumable_unit" ${started}`),
  control('Dispatch', 'class="view-details-btn"'),
  control('Copy', 'class="download-invoice-btn"'),
  `<input data-item-id="serviceStartSate" data-contract-number="${contract}" aria-label="Start">`,
  control('Begin', 'data-item-id="UpdateServiceStartSate"'),
];

const details = widget('ORDER_SUM_FULL_APP', 'TEMPLATE', {
  view: { TEMPLATE_CONFIG: inlineTemplate(otherTemplate.join('')) },
  records: [{ number: '1010', contract: { number: contract } }],
});

/**
 * Ends by opening the orders workspace without waiting for its list, so the caller's next tap has
 * to do the waiting.
 */
async function findOrders() {
  const { page, server, card, atRest } = stage;
  // When only the part after # differs from the current address, goto changes the fragment without
  // loading the document anew.
  const open = (workspaceId: string) =>
    page.goto(`${server.url}/VQHome.html#WORKSPACE_ID=${workspaceId}`);
  await open('ORDER_SAMPLES_WS');
  await card('CN-2026-0001').waitFor();
  await field('Zav_Search_Text_Field').fill('0002');
  await field('Zav_Search_Button').tap();
  // The disappearance of 0001 is the sign that the search took effect, because 0002 may have been
  // on the page before it.
  await card('CN-2026-0001').waitFor({ state: 'detached' });
  await atRest();
  expect(await page.locator('.order-summary-lnk').allInnerTexts()).toEqual(['CN-2026-0002']);

  await open('NEW_SELLER_DASHBOARD');
  const newOrders = page.locator('[data-widgetid="NEW_ORDERS_APP"]');
  await newOrders.getByText('More orders').waitFor();
  expect(await newOrders.locator('.zav-new-order').count()).toBe(3);
  server.answer({ WIDGET_ID: 'NEW_ORDERS_APP' }, { json: listAnswer([], 0) });
  await page.evaluate(() => vq.widgets.getWidget('NEW_ORDERS_APP')?.refresh());
  await newOrders.getByText('Start getting new orders today!').waitFor();
  await open('ORDERS_WS');
}

it('orders are found by search and dashboard, and controls of other templates work', async () => {
  stage = await openOrders({ widgets: [details] });
  const { page, server, sent, acknowledge, atRest, card } = stage;
  await findOrders();
  // openDetails would wait in vain here, since the substituted template has no tab panel.
  await card(contract).getByText(contract).tap();
  await stage.button('Too early').tap();
  await acknowledge('Please fill in the service start date');
  for (const [name, workspaceId] of [
    ['Service invoices', 'ZAV_SERVICE_INVOICE_DETAILS_WS'],
    ['Identities', 'CONSUMABLE_IDENTITY_WS'],
    ['Diary', 'LOG_DIARY_WS'],
  ] as const) {
    const json = recordAnswer({ responseCode: 'SUCCESS' });
    server.answer({ LOG_API: 'VIEW_LOG_DIARY' }, { json });
    await stage.button(name).tap();
    await page.waitForURL(`**/*WORKSPACE_ID=${workspaceId}*`);
    await page.goBack();
  }
  // toMatchObject also compares the length of arrays, so the diary was asked for once, and neither
  // 'Too early' nor the other two controls sent such a request.
  expect(sent({ LOG_API: 'VIEW_LOG_DIARY' })).toMatchObject([
    { contract_number: contract, order_item_id: '21', consignee_qev_id: 'C1' },
  ]);

  await stage.button('Dispatch').tap();
  await dialog().locator('form[data-item-id="INVOICE_DETAILS_FORM"]').waitFor();
  // Going back closes the window but stays on the order, so 'Copy' can be tapped next.
  await page.goBack();
  await dialog().waitFor({ state: 'detached' });
  await stage.button('Copy').tap();
  await page.locator('.alert-success').getByText('Invoice INV-7 is sent').waitFor();

  await page.getByLabel('Start').fill('10/03/2026');
  await stage.button('Begin').tap();
  await acknowledge('Service Start Date should be greater than todays date');
  await page.getByLabel('Start').fill('11/03/2026');
  const json = recordAnswer({ responseCode: 'SUCCESS', message: 'The service begins.' });
  // The day comes first in the field: 11/03/2026 is sent as midnight of 11 March at +05:30. The
  // same object selects the request to answer and the requests to count, so another date would
  // satisfy neither.
  const start = { UPDATE_SERVICE_START_DATE: '2026-03-11T00:00:00+05:30' };
  server.answer(start, { json });
  await stage.button('Begin').tap();
  await acknowledge('The service begins.');
  await card(contract).waitFor();
  await atRest();
  expect(sent(start)).toMatchObject([{ contract_number: contract }]);
  expect(stage.errors).toEqual([]);
});
