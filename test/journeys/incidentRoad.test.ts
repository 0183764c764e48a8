/*
 * Follows one incident about an unpaid order from the report to its closing, on the phone-sized
 * screens of a seller, a buyer and an administrator. The first test makes the report through the
 * app. The other two create their starting state with `take` and `fileBill`, which go straight to
 * the server, so no test depends on another. The screens within a test share the server of
 * `first`, which must be open before those helpers run. The order of the steps matters because the
 * status left by one decides what the next may do.
 */
import type { Route } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { openClient } from '#server/testClient';
import { expectTexts, nextAddress, openScreen, type UserScreen } from './marketStage';

/**
 * Serves both as the data for `take` and as what the seller types into the form. The description
 * contains markup, which must show up in the details exactly as typed.
 */
const report = {
  ORDER_NO: 'CN-2026-0002',
  SHIPMENT_NO: 'S1002-1-1',
  REASON_BUYER: 'PAYMENT_OVERDUE',
  INCIDENT_DESC: 'Unpaid <b>since</b> January',
};
const bill = {
  name: 'bill.pdf',
  mimeType: 'application/pdf',
  buffer: Buffer.from('%PDF-1.4 bill'),
};
const lost = 'No answer has arrived';

/** The first user's screen. The others use the same server. */
let first: Awaited<ReturnType<typeof openScreen>>;

afterEach(() => first.close());

/** Takes a step on the seller's incident, without the app. */
async function take(userName: string, action: string, data: object): Promise<void> {
  // The first report on a fresh server gets the number 1001, and the steps here rely on that. The
  // number goes along even when the incident is only being created.
  const commentData = JSON.stringify({ INCIDENT_ID: '1001', ...data });
  const answer = await openClient(first.server, userName).send(action, { commentData });
  // A refused step fails here at once, and not later on a screen that lacks its result.
  expect(answer).toMatchObject({ responseCode: 'SUCCESS', INCIDENT_ID: '1001' });
}

function fileBill(): void {
  const file = new File([bill.buffer], bill.name, { type: bill.mimeType });
  const document = { reference: 'D1', file, by: 'Asha Rao', at: '2026-03-10T12:00:00+05:30' };
  // The incident must exist already, so `take` has to create it first. Without it, nothing would
  // be added and no error would appear.
  first.server.incidents.find('1001')?.documents.push(document);
}

/** Before a step is refused, the app only asks how the incident stands now. */
const actionsSince = ({ server }: UserScreen, earlier: number) =>
  server.requests.slice(earlier).map(({ fields }) => fields.INPUT_ACTION);

const widget = ({ page }: UserScreen, id: string) => page.locator(`[data-widgetid="${id}"]`);
const rows = (user: UserScreen) => widget(user, 'INCIDENT_MASTER_APP').locator('.ws-list-row');
const dialog = ({ page }: UserScreen) => page.getByRole('dialog');
/** The screen behind a window may have fields with the same names. */
const input = (user: UserScreen, id: string) => dialog(user).locator(`[name="${id}"]`);

async function fill(user: UserScreen, id: string, text: string): Promise<void> {
  await input(user, id).fill(text);
  // Leaving the field makes the app act on the new value. An order number, for instance, brings
  // the order's shipments, and the wait that follows lets them arrive.
  await input(user, id).blur();
  await user.atRest();
}

async function openTab({ page, atRest }: UserScreen, name: string): Promise<void> {
  await page.getByRole('tab', { name }).tap();
  await atRest();
}

/** Opens the newest incident of the list. The first time, a guide to swipes shows. */
async function openNewest(user: UserScreen): Promise<void> {
  const { page, atRest } = user;
  await rows(user).first().waitFor();
  // The list moves while the widgets around it are still loading.
  await atRest();
  await rows(user).first().tap();
  await page.getByRole('tab', { name: 'Details' }).waitFor();
  await atRest();
  const end = user.button('Got it');
  // `isVisible` answers at once without waiting, so the page must be at rest before it is asked. A
  // guide that appeared later would be in the way of the next tap.
  if (await end.isVisible()) await end.tap();
}

/** Returns the names of the buttons for the user's actions on the incident. */
const actions = (user: UserScreen) =>
  widget(user, 'INCIDENT_APP').locator('[name$="_BTN"]:visible').allInnerTexts();

/** Checks that the console only has the failures that the test has caused. */
const expectNoErrors = ({ errors }: UserScreen) =>
  expect(errors.filter((error) => !error.includes('ERR_FAILED'))).toEqual([]);

async function chooseOrder(seller: UserScreen): Promise<void> {
  const { page, sent, atRest } = seller;
  await dialog(seller).locator('[data-item-id="vq-lookup-search"]').tap();
  // The search opens as a second window above the form, so the last dialog is the one with the
  // results.
  const order = dialog(seller).last().getByText(report.ORDER_NO);
  await order.waitFor();
  await atRest();
  const asked = sent({ WIDGET_ID: 'INC_FETCH_ORDERS_APP' }).at(-1);
  expect(asked).toMatchObject({ get_order: 'Y', VERSION: '1' });
  await order.dblclick();
  await expectTexts(dialog(seller), 'Public works', 'Sample traders');
  await atRest();
  // The double click has chosen the order and closed the search, which leaves just the form.
  expect(await page.getByRole('dialog').count()).toBe(1);
  // A seller's report on an order is against its buyer. The app fills this in from the order, and
  // the user cannot change it.
  expect(await input(seller, 'RAISED_AGNST').inputValue()).toBe('BUYER');
  expect(await input(seller, 'RAISED_AGNST').isDisabled()).toBe(true);
}

/**
 * The list begins with the entry `Select`, so an order without shipments gives just that one
 * entry.
 */
const shipments = (seller: UserScreen) =>
  input(seller, 'SHIPMENT_NO').locator('option').allInnerTexts();

async function tryOtherOrders(seller: UserScreen): Promise<void> {
  // These are the shipments of the order that `chooseOrder` picked, so that step has to come
  // first.
  expect(await shipments(seller)).toEqual(['Select', 'S1002-1-1']);
  await fill(seller, 'ORDER_NO', 'XX');
  await expectTexts(dialog(seller), 'Unknown order');
  // An unknown number must also clear what the former order had filled in. Otherwise the report
  // could carry the other party of the wrong order.
  expect(await dialog(seller).locator('.zav-box').count()).toBe(0);
  expect(await input(seller, 'seller_qev_user_id').inputValue()).toBe('');
  await seller.button('Submit').tap();
  await seller.atRest();
  await fill(seller, 'ORDER_NO', 'CN-2026-0004');
  expect(await shipments(seller)).toEqual(['Select']);
  // Neither the unknown order nor the tap on `Submit` may have sent a report. `sendReport` relies
  // on this, as its first try has to be the first report.
  expect(seller.sent({ INPUT_ACTION: 'CONTRACT_INCIDENT' })).toEqual([]);
}

/** The server stores the report, but its answer is lost, so the seller tries again. */
async function sendReport(seller: UserScreen): Promise<void> {
  const { context, acknowledge, tapTwice } = seller;
  await fill(seller, 'ORDER_NO', report.ORDER_NO);
  await input(seller, 'REASON_BUYER').selectOption('Payment is overdue');
  await fill(seller, 'INCIDENT_DESC', report.INCIDENT_DESC);
  const values = () =>
    dialog(seller)
      .locator(':is(input, select, textarea)')
      .evaluateAll((all) => all.map((one) => (one as HTMLInputElement).value));
  // Taken before the first try and compared after the second, to show that neither failure changed
  // what the seller had entered.
  const typed = await values();
  const submit = seller.button('Submit');

  const loseAnswer = async (route: Route) => {
    // `fetch` passes the request on to the server, which stores the report. `abort` then makes the
    // page see a failed connection, and `expectNoErrors` lets the resulting `ERR_FAILED` message
    // pass.
    await route.fetch();
    await route.abort();
  };
  // This applies to one request, so the second try gets its real answer. It must be in place
  // before the tap on `Submit`.
  await context.route('**/WidgetControllerServlet', loseAnswer, { times: 1 });
  await submit.tap();
  await acknowledge(lost);
  await tapTwice(submit);
  // The server recognizes the repeated report and names the stored incident. The number is still
  // 1001, so no second incident came into being.
  await acknowledge('This incident exists already: 1001.');
  expect(await values()).toEqual(typed);
  await dialog(seller).locator('.flaticon-modal-close').tap();
  // The form still holds the seller's text, so closing it asks first.
  await acknowledge('What you entered will be lost.');
  await dialog(seller).waitFor({ state: 'detached' });
}

async function attachBill(seller: UserScreen): Promise<void> {
  const { sent, tapTwice, acknowledge, atRest } = seller;
  await openTab(seller, 'Attachments');
  // The tab asks once, and only for the attachments of this incident.
  expect(sent({ WIDGET_ID: 'ADD_ATTACH_APP' })).toMatchObject([
    {
      FILTER1_FIELD: 'INCIDENT_ID',
      FILTER1_CONSTRAINT: 'strEquals',
      FILTER1_VALUE_TXT: '1001',
    },
  ]);
  await tapTwice(seller.button('Add Attachment'));
  await dialog(seller).locator('[type="file"]').setInputFiles(bill);
  await tapTwice(seller.button('Upload'));
  // `Upload` was tapped twice, but the file may go to the server once.
  expect(sent({ path: '/fulfilment/pfus' })).toHaveLength(1);
  await acknowledge('Attachment bill.pdf uploaded successfully.');
  await atRest();
  await expectTexts(widget(seller, 'ADD_ATTACH_APP'), 'bill.pdf');
}

it('a seller reports once that an order is unpaid, and attaches the bill', async () => {
  first = await openScreen('', { userName: 'seller1' });
  const seller = first;
  const { page, server, sent, atRest, tapTwice, acknowledge } = seller;
  await page.getByRole('link', { name: 'Menu' }).tap();
  await page.getByRole('link', { name: 'Need help?' }).tap();
  await page.getByRole('link', { name: 'Report an incident' }).tap();
  await rows(seller).first().waitFor();
  await atRest();
  expect(sent({ WIDGET_ID: 'INCIDENT_MASTER_APP' })).toMatchObject([{ ACTION: 'SEARCH_RECORD' }]);
  await expectTexts(page.locator('body'), 'Mild Serious Severe', 'Show All');
  // A seller must not see the fields that belong to administrators.
  expect(await page.locator('[name^="ADM_"]:visible').count()).toBe(0);
  expect(await page.getByRole('tab', { name: 'Details' }).isVisible()).toBe(false);

  await tapTwice(seller.button('New'));
  await expectTexts(dialog(seller).getByRole('heading'), 'Create New Incident');
  // On a phone the window covers the whole screen, here 360 by 780 pixels.
  expect(await dialog(seller).boundingBox()).toEqual({ x: 0, y: 0, width: 360, height: 780 });
  await chooseOrder(seller);
  await tryOtherOrders(seller);
  await sendReport(seller);

  await seller.field('WATCH').selectOption('Raised by me');
  await expectTexts(rows(seller).first(), '1001 - Payment is overdue', 'Pending');
  await atRest();
  await rows(seller).first().tap();
  await seller.button('Got it').tap();
  const title = widget(seller, 'INCIDENT_MULTI_APP_MOB').getByRole('heading').first();
  await expectTexts(title, '1001 - Payment is overdue');
  await expectTexts(widget(seller, 'INCIDENT_APP'), report.INCIDENT_DESC);
  await atRest();
  // The number of requests so far marks a place in the server's log. What comes after it belongs
  // to the refused escalation, which may ask for the current state but must not send the step
  // itself.
  const earlier = server.requests.length;
  await seller.button('Escalate').tap();
  await acknowledge('You can escalate this SERIOUS incident from 13/03/2026 on.');
  expect(actionsSince(seller, earlier)).toEqual(['INCIDENT_VIEW_DETAIL']);
  await attachBill(seller);
  expectNoErrors(seller);
});

async function readBill(buyer: UserScreen): Promise<void> {
  const { page } = buyer;
  await openTab(buyer, 'Attachments');
  // Waiting for the address starts before the tap, because the address could otherwise come and go
  // unnoticed.
  const asking = nextAddress(buyer.context);
  await buyer.button('Download').tap();
  const address = await asking;
  const content = await page.evaluate(async (url) => (await fetch(url)).text(), address);
  // The text must equal the content that `fileBill` stored, so the download is the real file and
  // not just a link that opens.
  expect(content).toBe(String(bill.buffer));
  await buyer.documents();
  await openTab(buyer, 'Details');
}

async function answer(buyer: UserScreen): Promise<void> {
  const { server, sent, atRest, tapTwice, acknowledge } = buyer;
  await tapTwice(buyer.button('Respond'));
  await fill(buyer, 'RESPONSE_MESSAGE', 'Paid next week');
  const response = { INPUT_ACTION: 'RESPOND_INCIDENT' };
  // The refusal is given once. The first tap gets it, and the two quick taps after it lead to one
  // more request, which the server answers normally. That makes two requests in all.
  server.answer(response, { json: { responseCode: 'FAIL', message: 'No' }, times: 1 });
  await buyer.button('Submit').tap();
  await acknowledge('No');
  expect(await input(buyer, 'RESPONSE_MESSAGE').inputValue()).toBe('Paid next week');
  await tapTwice(buyer.button('Submit'));
  expect(sent(response)).toHaveLength(2);
  await acknowledge('Comment posted successfully.');
  await expectTexts(rows(buyer).first(), /^1001 .* In-Progress/);
  await atRest();
  // The list has loaded again with the new status and must still mark the incident that is open.
  expect(await rows(buyer).first().getAttribute('aria-current')).toBe('true');
}

async function escalate(admin: UserScreen): Promise<void> {
  const { server, atRest, tapTwice, acknowledge } = admin;
  const earlier = server.requests.length;
  await admin.button('Send SCN').tap();
  // The buyer's answer has set the status to `In-Progress`, in which no notice can be sent. The
  // administrator therefore has to escalate first.
  await acknowledge('SCN can not send when incident in following status In-Progress and Pending');
  expect(actionsSince(admin, earlier)).toEqual(['INCIDENT_VIEW_DETAIL']);
  await admin.button('Escalate').tap();
  await input(admin, 'RECOMMENDATION_TYPE').selectOption('ESCALATE');
  await fill(admin, 'COMMENTS', 'No money yet');
  await tapTwice(admin.button('Submit'));
  await acknowledge('Recommendation added successfully.');
  await expectTexts(rows(admin).first(), /^1001 .* Escalated/);
  await atRest();
}

async function sendNotice(admin: UserScreen): Promise<void> {
  const { server, sent, cut, atRest, tapTwice, acknowledge } = admin;
  await tapTwice(admin.button('Send SCN'));
  await expectTexts(dialog(admin).getByRole('heading').first(), /^Send SCN for incident - 1001$/);
  expect(sent({ INPUT_ACTION: 'GET_SHOW_CAUSE' })).toHaveLength(1);
  expect(await dialog(admin).locator('.scn_products').count()).toBe(0);
  await fill(admin, 'SCN_SUBJECT', 'Final notice');
  const earlier = server.requests.length;
  await admin.button('Preview').tap();
  await expectTexts(dialog(admin).last(), 'Subject: Final notice');
  await atRest();
  // The preview is built from what is in the form, without asking the server for a view.
  expect(server.requests.slice(earlier).filter(({ fields }) => fields.VIEW_ID)).toEqual([]);
  await dialog(admin).last().locator('.flaticon-modal-close').tap();
  // The preview must be gone before the form is used again, since `dialog` finds both windows.
  await dialog(admin).nth(1).waitFor({ state: 'detached' });

  const send = dialog(admin).getByRole('button', { name: 'Send SCN' });
  // With the connection cut, the notice cannot reach the server. The window has to stay open with
  // its text, so that the administrator can send it again after `restore`.
  const restore = await cut();
  await send.tap();
  await acknowledge(lost);
  await restore();
  expect(await input(admin, 'SCN_SUBJECT').inputValue()).toBe('Final notice');
  await tapTwice(send);
  const notices = sent({ INPUT_ACTION: 'SEND_SCN' });
  // One notice is expected although the button was tapped three times: once without a connection
  // and twice after it returned. The role goes out under two names, and both must have the same
  // value.
  expect(notices.map(({ commentData = '' }) => JSON.parse(commentData))).toMatchObject([
    { RAISED_AGINST_ROLE: 'BUYER', RAISED_AGAINST_ROLE: 'BUYER', SCN_SUBJECT: 'Final notice' },
  ]);
  await acknowledge('Comment posted successfully.');
  await atRest();
}

it('the buyer answers, and an administrator escalates the incident and sends a notice', async () => {
  first = await openScreen('', { userName: 'buyer1' });
  const buyer = first;
  const { sent } = buyer;
  // The report is stored before the buyer opens the list, so the first load already contains it.
  await take('seller1', 'CONTRACT_INCIDENT / INCIDENT_CREATE', report);
  fileBill();

  await buyer.page.getByRole('link', { name: 'Incidents', exact: true }).tap();
  await rows(buyer).first().waitFor();
  await buyer.atRest();
  // Without a choice by the user, the list asks for incidents of any status.
  const all = { FILTER1_FIELD: 'STATUS', FILTER1_VALUE_TXT: 'ALL' };
  expect(sent({ WIDGET_ID: 'INCIDENT_MASTER_APP' })).toMatchObject([all]);
  await buyer.field('WATCH').selectOption('Raised against me');
  await buyer.atRest();
  await expectTexts(rows(buyer).first(), /^1001 /);
  await openNewest(buyer);
  // The comparison covers the whole list in its order, so an additional button would fail the test
  // as well.
  expect(await actions(buyer)).toEqual(['Respond', 'Escalate', 'Print', 'New']);
  await readBill(buyer);
  await answer(buyer);
  expectNoErrors(buyer);

  const admin = await first.join('admin1', '');
  const { page, atRest } = admin;
  await page.getByRole('link', { name: 'Incident administration' }).tap();
  const incident = widget(admin, 'ADMIN_INCIDENT_APP').getByText('1001', { exact: true });
  await incident.waitFor();
  await atRest();
  // The buyer's `sent` finds the administrator's request too, because both screens use one server.
  const [asked] = sent({ WIDGET_ID: 'ADMIN_INCIDENT_APP', VERSION: '3.0' });
  expect(asked).not.toHaveProperty('DCEO_ID');
  await incident.tap();
  await rows(admin).first().waitFor();
  await atRest();
  await openNewest(admin);
  await escalate(admin);
  await openNewest(admin);
  await sendNotice(admin);

  await page.getByRole('link', { name: 'Back to Incidents' }).tap();
  await incident.waitFor();
  await atRest();
  await page.getByRole('link', { name: 'More' }).tap();
  await openTab(admin, "Buyers' watch list");
  // The notice has put the buyer on the watch list, together with the number of the incident.
  await expectTexts(widget(admin, 'BUYER_WATCHLIST_APP'), /Public Works.* 1001 /);
  expectNoErrors(admin);
});

const thread = (user: UserScreen) => widget(user, 'RESPONSES_APP').locator('.response-row');

async function reply(buyer: UserScreen): Promise<void> {
  const { page, sent, atRest, tapTwice, acknowledge } = buyer;
  // The locator looks for the buttons anew at each use. It finds one to tap now and must find none
  // after the reply has been sent.
  const replies = page.getByRole('button', { name: 'Reply' });
  await buyer.button('View').tap();
  await expectTexts(page.getByRole('tooltip'), 'Final notice', 'Explain this.');
  await openTab(buyer, 'Responses');
  await expectTexts(thread(buyer).last(), /^Zav Admin sent show cause .* Final notice$/);
  await tapTwice(replies);
  await expectTexts(dialog(buyer).getByRole('heading').first(), /^Respond to SCN$/);
  await fill(buyer, 'RESPONSE_MESSAGE', 'Sorry');
  await tapTwice(buyer.button('Submit'));
  const { commentData = '' } = sent({ INPUT_ACTION: 'RESPOND_INCIDENT' }).at(-1) ?? {};
  // An ordinary comment uses the same action, so this mark is what makes the message a reply to
  // the notice. If no request had gone out, parsing the empty text would fail.
  expect(JSON.parse(commentData)).toMatchObject({ RESPONSE_TO_SCN: 'Y' });
  await acknowledge('Comment posted successfully.');
  await expectTexts(rows(buyer).first(), /^1001 .* Responded to SCN/);
  await atRest();
  await openNewest(buyer);
  // A notice can be answered once, so the button must have gone from both tabs.
  for (const tab of ['Details', 'Responses']) {
    await openTab(buyer, tab);
    expect(await replies.count()).toBe(0);
  }
}

async function close(admin: UserScreen): Promise<void> {
  const { sent, tapTwice, acknowledge, atRest } = admin;
  await tapTwice(admin.field('CLOSE_BTN'));
  await fill(admin, 'COMMENTS', 'Paid');
  await tapTwice(admin.button('Close incident'));
  const closings = sent({ INPUT_ACTION: 'CLOSE_INCIDENT' });
  // Two quick taps must lead to one closing, sent in the role of the administrator.
  expect(closings.map(({ commentData = '' }) => JSON.parse(commentData))).toMatchObject([
    { RESPONSED_USER_ROLE: 'admin' },
  ]);
  await acknowledge('Action posted successfully.');
  await atRest();
}

async function print(seller: UserScreen): Promise<void> {
  // The wait for the new window starts before the tap, or its event could be missed.
  const opened = seller.page.waitForEvent('popup');
  await seller.button('Print').tap();
  const printed = await opened;
  expect(printed.url()).toMatch(/\/print\.jsp\?incidentId=1001$/);
  await expectTexts(printed.locator('body'), 'Paid next week', 'Final notice', 'Sorry');
}

it('the buyer replies to the notice, an administrator closes the incident, and the seller reads it all', async () => {
  first = await openScreen('', { userName: 'buyer1' });
  const buyer = first;
  await take('seller1', 'CONTRACT_INCIDENT / INCIDENT_CREATE', report);
  // These steps must keep their order. The answer moves the incident to `In-Progress`, and the
  // escalation takes it out of that status, in which a notice would be refused.
  await take('buyer1', 'RESPOND_INCIDENT / INCIDENT_EDIT', { RESPONSE_MESSAGE: 'Paid next week' });
  const escalation = { RECOMMENDATION_TYPE: 'ESCALATE', COMMENTS: 'No money yet' };
  await take('admin1', 'ESCALATE_INCIDENT / INCIDENT_EDIT', escalation);
  const notice = { SCN_SUBJECT: 'Final notice', SCN_DESC: 'Explain this.' };
  await take('admin1', 'SEND_SCN / INCIDENT_SCN', notice);
  fileBill();
  await buyer.page.getByRole('link', { name: 'Incidents', exact: true }).tap();
  await openNewest(buyer);
  await reply(buyer);
  expectNoErrors(buyer);

  const admin = await first.join('admin1', '#WORKSPACE_ID=INCIDENT_WS');
  await openNewest(admin);
  await close(admin);
  expectNoErrors(admin);

  const seller = await first.join('seller1', '#WORKSPACE_ID=INCIDENT_WS');
  await expectTexts(rows(seller).first(), /^1001 .* Closed/);
  await openNewest(seller);
  // Once the incident is closed, the seller can no longer respond or escalate.
  expect(await actions(seller)).toEqual(['Print', 'New']);
  await print(seller);
  await openTab(seller, 'Attachments');
  expect(await seller.button('Add Attachment').isVisible()).toBe(false);
  expect(await seller.button('Download').isDisabled()).toBe(true);
  await openTab(seller, 'Responses');
  // One pattern covers the whole thread, so it checks the order of the steps from the report to
  // the closing as well as their presence.
  await expectTexts(
    widget(seller, 'RESPONSES_APP'),
    /raised .* added a comment .* escalated .* sent show cause .* Responded to SCN .* closed /,
  );
  expectNoErrors(seller);
});
