/*
 * Describes as data how a user gets to each booking, so that one test can send them all through
 * the same troubles. The test runs a road in a fixed order: "prepare" on the server, "address",
 * "approach", "door", the fields of "first", then "fill", and at last "control". It uses "control"
 * once with the connection cut and then again for the real booking, so "fill" has to stop right
 * before that tap. The helpers above the roads hold steps that several of them share, or work on
 * the server without a browser.
 */
import type { BrowserContextOptions, Locator } from 'playwright-core';
import type { Match } from '#server/core/transport/matches';
import type { Fields } from '#server/core/transport/request';
import { cleaning } from '#server/features/services/testMarket';
import type { SampleServer } from '#server/sampleServer';
import { openClient } from '#server/testClient';
import { desk, type UserScreen } from './marketStage';
import { photo } from './photo';
import { pressInTurn } from './tapPause';

/** A way through the app to where something is booked. */
export interface Road {
  userName?: string;
  browser?: BrowserContextOptions;
  /**
   * A hash, so that going there changes the screen without loading the page again.
   */
  address: string;
  /** Does on the server what others have to do first. */
  prepare?(server: SampleServer): unknown;
  /** Goes from the address to the screen from which the form opens. */
  approach?(screen: UserScreen): Promise<unknown>;
  /** Locates the control that opens the form. */
  door(screen: UserScreen): Locator;
  /** Matches the request for values that the form shows. */
  stored?: Match;
  /** What a hasty user types as soon as the form is there. */
  first?: Record<string, string>;
  /** Fills in the rest, until one tap is left. */
  fill(screen: UserScreen): Promise<unknown>;
  /** Locates the control that books. */
  control(screen: UserScreen): Locator;
  /** Comes back to that control after a lost connection. */
  again?(screen: UserScreen): Promise<unknown>;
  /** Matches the request that books. */
  booking: Match;
  /** What the user reads after a lost connection, if it isn't the usual text. */
  lost?: string;
  /** What the user reads after the booking. */
  done: string;
}

const goods = 'CN-2026-0004';
const guaranteed = 'CN-2026-0049';
const today = '10/03/2026';

/**
 * Takes the last dialog in the document, which is the upper one as long as later dialogs are added
 * behind earlier ones.
 */
const topWindow = ({ page }: UserScreen) => page.getByRole('dialog').last();
const card = ({ page }: UserScreen, contract: string) =>
  page.locator('.ws-list-row').filter({ hasText: contract });

/**
 * Needs the list of orders on the screen, with the contract on the page that is shown. It returns
 * once the tabs of the order are there and the app is at rest, so callers can go on to a tab at
 * once.
 */
async function openOrder(screen: UserScreen, contract: string): Promise<void> {
  await card(screen, contract).getByText(contract).first().click();
  await screen.page.getByRole('tabpanel').first().waitFor();
  await screen.atRest();
}

async function openService(screen: UserScreen): Promise<void> {
  const { page, atRest } = screen;
  await page.locator('[data-item-id="offering_type"]').selectOption({ label: 'Services' });
  // The list for services has to be there before its card is looked up. Waiting for rest alone
  // could end before the choice has taken effect.
  await page.getByText('(18)').waitFor();
  await atRest();
  await openOrder(screen, cleaning.contract_number);
}

const openSending = ({ page }: UserScreen) => page.getByRole('tab', { name: 'Sending' }).tap();

/**
 * Has to come last in "fill", after the fields that the preview shows. The tap needs exactly one
 * checkbox on the page, as Playwright refuses a locator that matches several.
 */
async function agree(screen: UserScreen, preview: string): Promise<void> {
  await screen.button(preview).tap();
  await screen.page.getByRole('checkbox').tap();
}

/**
 * Acts as another user straight on the server, without a screen. Callers have to await or return
 * the promise, or the road starts before the server is ready.
 */
const take = (server: SampleServer, userName: string, action: string, fields: Fields) =>
  openClient(server, userName).send(action, fields);

/**
 * Serves twice: as what a user types into the form of an incident, and as what sendNotice sends.
 * So its keys have to be names of fields on the screen and on the server alike.
 */
const report = { ORDER_NO: 'CN-2026-0002', INCIDENT_DESC: 'Unpaid since January' };

/** A seller reports the buyer, whom an administrator then asks for an explanation. */
async function sendNotice(server: SampleServer): Promise<void> {
  const send = (userName: string, action: string, data: object) => {
    // The number relies on a fresh server, where the first incident becomes 1001, as the road for
    // a report also expects. What a caller passes comes last and wins over the values before it.
    const commentData = JSON.stringify({ INCIDENT_ID: '1001', COMMENTS: 'Unpaid', ...data });
    return take(server, userName, action, { commentData });
  };
  const reason = { REASON_BUYER: 'PAYMENT_OVERDUE' };
  // The three requests build on each other: the seller's report, its escalation, then the notice.
  // Only after the last one does buyer1 have something to answer.
  await send('seller1', 'CONTRACT_INCIDENT / INCIDENT_CREATE', { ...report, ...reason });
  const escalation = { RECOMMENDATION_TYPE: 'ESCALATE' };
  await send('admin1', 'ESCALATE_INCIDENT / INCIDENT_EDIT', escalation);
  const notice = { SCN_SUBJECT: 'Final notice', SCN_DESC: 'Explain this.' };
  await send('admin1', 'SEND_SCN / INCIDENT_SCN', notice);
}

/** Both parties agree on the log of February. */
async function approveLog(server: SampleServer): Promise<void> {
  for (const week of [1, 2, 3, 4]) {
    for (const [userName, side] of [
      ['seller1', 'SELLER'],
      ['consignee1', 'CONSIGNEE'],
    ] as const) {
      // Sends eight requests in turn, for four weeks and two sides. In week 3, the seller sends
      // SUBMIT_SELLER_AGGREGATE_CYCLE for the cycle 191123, and then the consignee does the same
      // for its side.
      await take(server, userName, 'INIT_DATA_ACTION / VDF_CODE', {
        CONSUMABLE_API: `SUBMIT_${side}_AGGREGATE_CYCLE`,
        WIDGET_ID: 'SERVICES_APP',
        aggregate_cycle_id: `19112${week}`,
      });
    }
  }
}

/**
 * The order matters: the test gives each road one of four ways to leave, by its position. The
 * payout at 0 and the invoice for a service at 4 get the same one, and a road added in between
 * shifts those after it.
 */
export const roads: Record<string, Road> = {
  'a payout': {
    address: '#WORKSPACE_ID=FORMS_WS',
    approach: openSending,
    door: ({ button }) => button('Request a payout'),
    first: { ACCOUNT: '1234' },
    async fill(screen) {
      await screen.type({ AMOUNT: '2500' });
      await pressInTurn(screen.button('Pay'), 'tap');
      // The window shows the typed 2500 as 2,500.00. Waiting for that makes sure that the next
      // press meets "Confirm" and no longer "Pay".
      await topWindow(screen).getByText('2,500.00').waitFor();
      await screen.atRest();
      // It stands where "Pay" stood.
      await pressInTurn(screen.button('Confirm'), 'tap');
      await screen.type({ KEY_OTP: '123456' });
    },
    // The window for the code has a "Confirm" too, and the last one is the one that sends the
    // code.
    control: ({ button }) => button('Confirm').last(),
    booking: { INPUT_ACTION: 'PAY_OUT', INPUT_TXN_STATUS: 'SU' },
    done: 'Your payout is booked as BK-0001.',
  },
  'a pickup': {
    address: '#WORKSPACE_ID=FORMS_WS',
    approach: openSending,
    door: ({ button }) => button('Book a pickup'),
    first: { CONTACT: 'Ravi' },
    fill: ({ field }) => field('CITY').selectOption('Agra'),
    control: ({ button }) => button('Book'),
    booking: { INPUT_ACTION: 'BOOK_PICKUP' },
    done: 'Your pickup is booked as BK-0001.',
  },
  'an approval of a price': {
    address: '#WORKSPACE_ID=REQUESTS_WS',
    async approach({ page, button, atRest }) {
      await page.getByRole('tab', { name: 'Pending' }).tap();
      await page.getByRole('button', { name: 'Review' }).first().tap();
      await button('Approve').waitFor();
      await atRest();
    },
    door: ({ button }) => button('Approve'),
    first: { REQ_APPROV_COMMENT: 'Fair' },
    // Nothing is left to fill in, as the remark in "first" is the only entry before the tap.
    fill: async () => {},
    control: ({ button }) => button('Submit'),
    // The window for the remark closes when it is sent, even if no answer comes. So it has to be
    // opened again, and the test expects "Fair" to stand in it still.
    again: ({ button }) => button('Approve').tap(),
    booking: { INPUT_ACTION: 'APPROVE' },
    done: 'PR-1006',
  },
  'an invoice for goods': {
    address: '#WORKSPACE_ID=ORDERS_WS',
    // An invoice needs an order that is paid and accepted. The road for an acceptance only pays,
    // because accepting is what it books itself.
    prepare({ orders }) {
      orders.pay(goods, '59.00');
      orders.accept(goods);
    },
    async approach(screen) {
      await openOrder(screen, goods);
      await screen.page.getByRole('tab', { name: 'Consignee wise' }).tap();
      await screen.atRest();
    },
    // The panels of the other tabs can stay in the document while hidden, so the button is looked
    // up in the visible one.
    door: ({ page }) => page.locator('[role=tabpanel]:visible .process-order-btn'),
    stored: { INPUT_ACTION: 'INIT_DATA_ACTION', WIDGET_ID: 'INVOICE_TEMPLATE_APP' },
    first: { INVOICE_NO: 'A-1', SuppliedQty: '3' },
    async fill(screen) {
      await screen.type({ INVOICE_DATE: today, DISPATCH_DATE: today });
      await screen.field('BILL_ADDR').selectOption('1 Sample Street, Pune');
      await screen.field('DISPATCH_MODE').selectOption('By hand');
      // Comes after the dates and choices, and leaves "Create invoice" as the one tap that is
      // missing.
      await agree(screen, 'Preview invoice');
    },
    control: ({ button }) => button('Create invoice'),
    booking: { INPUT_ACTION: 'CREATE_INVOICE' },
    done: 'Invoice created. Marketplace number Z-1004-1-1',
  },
  'an invoice for a service': {
    address: '#WORKSPACE_ID=ORDERS_WS',
    prepare: approveLog,
    async approach(screen) {
      await openService(screen);
      await screen.button('Invoice Details').first().tap();
      await screen.button('Generate').waitFor();
      await screen.atRest();
    },
    door: ({ button }) => button('Generate'),
    first: { Invoice_NO: 'SV-2' },
    async fill(screen) {
      await screen.type({ CGST: '1215', SGST_UTGST_IGST: '1215' });
      await screen.field('BILLING_ADDRESS').selectOption({ label: '1 Sample Street, Pune' });
      await agree(screen, 'Preview');
    },
    control: ({ button }) => button('Create invoice'),
    booking: { LOG_API: 'GENERATE_SERVICE_INVOICE' },
    done: 'Invoice successfully created.',
  },
  'a report of an incident': {
    address: '#WORKSPACE_ID=INCIDENT_WS',
    door: ({ button }) => button('New'),
    stored: { INPUT_ACTION: 'GET_ORDER_DETAILS' },
    first: report,
    fill: ({ field }) => field('REASON_BUYER').selectOption('Payment is overdue'),
    control: ({ button }) => button('Submit'),
    booking: { INPUT_ACTION: 'CONTRACT_INCIDENT' },
    done: 'Incident 1001 created.',
  },
  'an answer to a show-cause notice': {
    userName: 'buyer1',
    address: '#WORKSPACE_ID=INCIDENT_WS',
    prepare: sendNotice,
    async approach({ page, button, atRest }) {
      await page.locator('[data-widgetid="INCIDENT_MASTER_APP"] .ws-list-row').first().tap();
      // The notice covers the incident until the user confirms it, and "Reply" comes after that.
      await button('Got it').tap();
      await atRest();
    },
    door: ({ button }) => button('Reply'),
    first: { RESPONSE_MESSAGE: 'Sorry' },
    fill: async () => {},
    control: ({ button }) => button('Submit'),
    booking: { INPUT_ACTION: 'RESPOND_INCIDENT' },
    done: 'Comment posted successfully.',
  },
  'the log of a week': {
    address: '#WORKSPACE_ID=ORDERS_WS',
    approach: openService,
    door: ({ button }) => button('Log Diary').first(),
    async fill({ page }) {
      // Each day has its own field for hours, so the search is narrowed to one row first.
      const day = page.getByRole('row').filter({ hasText: '23/02/2026' });
      await day.getByLabel('Hours', { exact: true }).fill('6');
    },
    control: ({ button }) => button('Save'),
    booking: { LOG_API: 'UPDATE_SERVICE_LOGSHEET_SELLER_DATA' },
    lost: 'Error while updating Service Logs',
    done: 'Service Log updated successfully',
  },
  'an acceptance of an order': {
    address: '#WORKSPACE_ID=ORDERS_WS',
    prepare: ({ orders }) => orders.pay(goods, '59.00'),
    // Other orders can have an "Accept" as well, so the button is looked up within the card of
    // this contract.
    door: (screen) => card(screen, goods).getByRole('button', { name: 'Accept' }),
    fill: ({ page }) => page.getByLabel('Enter OTP').fill('123456'),
    control: ({ button }) => button('Verify').first(),
    booking: { INPUT_ACTION: 'ACCEPT_ORDER' },
    lost: 'The system could not answer.',
    done: `${goods} accepted`,
  },
  'a bank guarantee': {
    userName: 'office1',
    browser: desk,
    address: '#WORKSPACE_ID=ORDERS_WS',
    prepare: (server) =>
      take(server, 'office1', 'INIT_DOWNLOAD_EPBG / ZAV_FULFILMENT', { CONTRACT_NO: guaranteed }),
    async approach(screen) {
      // The contract stands on the fourth page of the list, so this depends on how many sample
      // orders come before it.
      await screen.button('Page 4').click();
      await openOrder(screen, guaranteed);
    },
    door: ({ button }) => button('Verify ePBG'),
    first: { EPBG_REF_NUMBER: 'BG-7' },
    async fill(screen) {
      await screen.type({
        EPBG_ISSUING_BANK_NAME: 'Mill Bank',
        EPBG_ISSUING_BANK_BRANCH: 'Pune',
        EPBG_ISSUING_BANK_IFSC: 'PQRS0123456',
        EPBG_ISSUING_BANK_MANAGER_NAME: 'K. Iyer',
        EPBG_ISSUING_BANK_MANAGER_EMAIL: 'k@example.org',
      });
      await topWindow(screen).locator('[type="file"]').setInputFiles(photo);
      await screen.button('Upload').click();
      // The file has to be on the server before the form is sent, so the road waits for the upload
      // to be confirmed.
      await topWindow(screen).getByText('Uploaded').waitFor();
    },
    control: ({ button }) => button('Submit'),
    booking: { INPUT_ACTION: 'VERIFY_EPBG' },
    done: 'Details submitted.',
  },
  'a profile': {
    address: '#WORKSPACE_ID=UPDATE_PROFILE_VQTPL_WS',
    // A part of the page opens this form, not a button with a name, so it is found by its
    // attribute.
    door: ({ page }) => page.locator('[data-form-id=bank_details_form]'),
    // A form with rows can be filled once its stored values have come.
    first: { BANK_NAME: 'River Bank' },
    fill: async () => {},
    control: ({ button }) => button('Submit'),
    booking: { INPUT_ACTION: 'SELLER_UPDATE' },
    done: 'Profile Updated Successfully.',
  },
};
