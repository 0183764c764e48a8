/*
 * Takes one service contract through its start as a seller sees it: the order is accepted, the
 * start date set, the empty billing found and the list searched. The four steps share one stage
 * and the server behind it, and they run in a fixed order, since each begins in the list of
 * services where the one before has left the page. What the page shows is compared with what the
 * server received, so a step passes only if both agree.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { expectTexts } from './marketStage';
import { openServices, type ServiceStage } from './serviceStage';
import { pressInTurn } from './tapPause';

const contract = 'CN-2026-0021';

let stage: ServiceStage;

beforeEach(async () => {
  stage = await openServices();
});

afterEach(() => stage.close());

/**
 * A function, because the stage is replaced before each test and a locator made here once would
 * have no page.
 */
const dialog = () => stage.page.getByRole('dialog');
/** The name of a button also tells the order. */
const inCard = (order: string, text: string) =>
  stage.card(order).getByRole('button', { name: `${text},` });

async function answerOrder() {
  const { card, atRest, tapTwice, sent, acknowledge } = stage;
  await tapTwice(inCard(contract, 'Reject'));
  const reasons = dialog().getByRole('combobox').getByRole('option');
  expect(await reasons.allInnerTexts()).toEqual([
    'Not providing service in this region',
    'Unavailability of resources',
    'Others',
  ]);
  // The reasons are only looked at. Leaving with "Cancel" must not decline the order, which the
  // empty list of DECLINE_ORDER requests confirms below.
  await dialog().getByRole('button', { name: 'Cancel' }).tap();

  await tapTwice(inCard(contract, 'Accept'));
  await dialog().getByLabel('Enter OTP').fill('123456');
  await tapTwice(dialog().getByRole('button', { name: 'Verify' }));
  // An array in toMatchObject must also have the same length, so tapping "Verify" twice has to
  // result in exactly one request.
  expect(sent({ INPUT_ACTION: 'ACCEPT_ORDER' })).toMatchObject([{ orderNo: contract }]);
  expect(sent({ INPUT_ACTION: 'DECLINE_ORDER' })).toEqual([]);
  await acknowledge(`${contract} accepted`);
  await atRest();
  await expectTexts(card(contract), 'Order accepted');
}

async function setStartDate() {
  const { page, openContract, tapTwice, sent, acknowledge } = stage;
  await openContract(contract);
  // Content that sticks out sideways would raise scrollWidth above the width of the screen, so
  // this number shows that the details fit.
  expect(await page.evaluate('document.documentElement.scrollWidth')).toBe(360);
  await page.getByRole('button', { name: 'Log Diary' }).first().tap();
  await acknowledge('Please fill in the service start date');

  const update = page.getByRole('button', { name: 'Set the start date' });
  // Picks the requests that set the start date. The same filter must find none after the refused
  // day and exactly one after the accepted day.
  const start = { contract_number: contract, VIEW_ID: 'SERVICES_VIEW' };
  const choose = async (day: string) => {
    await page.getByRole('textbox', { name: 'Service start date' }).tap();
    await page.locator(`[data-day="${day}"]`).tap();
  };
  // The attribute has the month first. The tenth of March is refused and the eleventh accepted;
  // '03/11/2026' is then sent as '2026-03-11T00:00:00+05:30' and told to the user as 11/03/2026,
  // with the day first.
  await choose('03/10/2026');
  await update.tap();
  await acknowledge('Service Start Date should be greater than todays date');
  expect(sent(start)).toEqual([]);
  await choose('03/11/2026');
  // Taps the links in turn, so that 'Menu' can uncover 'Dashboard', and then declines to leave.
  // The day is not chosen again afterwards, so the request below also proves that it outlives
  // three such attempts.
  const stayAfter = async (...links: string[]) => {
    for (const name of links) await page.getByRole('link', { name, exact: true }).tap();
    const question = dialog().filter({ hasText: 'What you entered will be lost.' });
    await question.getByRole('button', { name: 'Cancel' }).tap();
    await stage.atRest();
  };
  await stayAfter('Menu', 'Dashboard');
  await stayAfter('Orders');
  await stayAfter('Home');
  await tapTwice(update);
  expect(sent(start)).toMatchObject([{ UPDATE_SERVICE_START_DATE: '2026-03-11T00:00:00+05:30' }]);
  await acknowledge('The services begin on 11/03/2026.');
}

async function seeNoCycle() {
  const { page, openContract, atRest } = stage;
  await openContract(contract);
  await expectTexts(page.getByRole('tabpanel').first(), 'Service start date: 11/03/2026');
  await page.getByRole('button', { name: 'Invoice Details' }).first().tap();
  await page.getByText('Billing cycle not found').waitFor();
  await atRest();
  await page.getByRole('link', { name: 'Orders', exact: true }).tap();
  // The head of the list of services has this number, so its text tells that the list is back.
  await page.getByText('(18)').waitFor();
  await atRest();
}

async function lookForOrders() {
  const { page, openContract, atRest } = stage;
  await openContract('CN-2026-0020');
  const actions = page.getByRole('tabpanel').first().locator('td[data-title="Actions"]');
  // The set reduces equal cells to one, so each row must show '--'. A table without rows fails as
  // well, since its set would be empty.
  expect(new Set(await actions.allInnerTexts())).toEqual(new Set(['--']));
  await page.locator('[data-item-id="gotoOrders"]').tap();
  await page.getByText('(18)').waitFor();
  await atRest();

  const search = async (text: string) => {
    const press = page.getByRole('button', { name: 'Search', exact: true });
    const input = page.getByRole('searchbox');
    // One button has two tasks: it uncovers the field while that is hidden, and starts the search
    // once it is visible. Later searches find the field open and skip this press.
    if (!(await input.isVisible())) await pressInTurn(press, 'tap');
    await input.fill(text);
    await pressInTurn(press, 'tap');
    await atRest();
  };
  await search('0039');
  await inCard('CN-2026-0039', 'Accept').waitFor();
  expect(await inCard('CN-2026-0039', 'Reject').count()).toBe(0);
  await search('1999');
  expect(await page.locator('.zav-order').count()).toBe(0);
  await expectTexts(page.locator('.ws-list-row'), /Services.*\(0\).*No orders available/);

  // This number belongs to a contract for goods. The search among services can't show it, and the
  // button must repeat the search there without losing the typed text.
  await search('0001');
  await page.getByText('Only services were searched.').waitFor();
  await page.getByRole('button', { name: 'Look among goods' }).tap();
  await page.locator('.zav-order', { hasText: 'CN-2026-0001' }).waitFor();
  expect(await page.getByRole('searchbox').inputValue()).toBe('0001');
}

it('a seller accepts an order for a service, and says when the service begins', async () => {
  await answerOrder();
  await setStartDate();
  await seeNoCycle();
  await lookForOrders();
  expect(stage.errors).toEqual([]);
});
