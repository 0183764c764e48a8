/*
 * Checks the screens of a service as a seller in the office sees them, in a window of desktop
 * size. Each test gets a stage of its own, so the order of the tests does not matter. Besides the
 * layout of the tables, the tests cover what becomes of unsaved hours when the page is about to be
 * left or the session ends. The helpers read the shared stage when they are called, so they work
 * only within a test.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { startSession } from '../startSession';
import { desk, expectTexts, nextAddress } from './marketStage';
import { openServices, requests, type ServiceStage } from './serviceStage';
import { stayOnPage } from './stayOnPage';

let stage: ServiceStage;

beforeEach(async () => {
  stage = await openServices({ userName: 'office1', browser: desk });
});

afterEach(() => stage.close());

/** Checks that each cell is below its heading. On a card the cells have their captions beside them. */
async function expectTable(...headings: string[]) {
  for (const heading of headings) {
    const above = stage.page.getByText(heading, { exact: true }).filter({ visible: true }).first();
    const cell = stage.page.locator(`[data-title="${heading}"]:visible`).first();
    const [top, below] = [await above.boundingBox(), await cell.boundingBox()];
    // The box of an element that is not shown is null, and the && then passes that null on,
    // whichever of the two is missing.
    expect(top && below).not.toBeNull();
    // With 0 digits the two left edges may differ by less than half a pixel: 100 and 100.4 pass,
    // 100 and 100.6 do not.
    expect(top?.x).toBeCloseTo(below?.x ?? 0, 0);
    expect(top?.y).toBeLessThan(below?.y ?? 0);
  }
}

/** Opens a screen of a service from the details of its contract, and returns to them. */
async function onScreen(step: string, act: () => Promise<void>) {
  // Has to start on the contract's details and ends there again, so that calls can follow one
  // another.
  const { page, atRest } = stage;
  await stage.button(step).first().click();
  await page.getByRole('link', { name: 'Order details', exact: true }).waitFor();
  await atRest();
  await act();
  await page.getByRole('link', { name: 'Order details', exact: true }).click();
  await page.getByRole('tabpanel').first().waitFor();
  await atRest();
}

const hours = () =>
  stage.page.getByRole('row', { name: '23/02/2026' }).getByRole('textbox', { name: 'Hours' });

async function changeLog() {
  await expectTable('Start Date', 'Hours', 'Deduction');
  await hours().fill('6');
  // Two quick taps must lead to one save. The number is checked before the message is dismissed.
  await stage.tapTwice(stage.button('Save'));
  const saved = stage.sent(requests.sellersSave);
  expect(saved).toHaveLength(1);
  await stage.acknowledge('Service Log updated successfully');
  await stage.atRest();
}

async function downloadGuarantee() {
  const { page, context, atRest, openContract, tapTwice, sent } = stage;
  await page.getByRole('link', { name: 'Orders', exact: true }).last().click();
  // The contract is on the second page of the orders, so that page has to be opened before
  // openContract can find it.
  const secondPage = page.locator('[data-page="2"]').first();
  await secondPage.waitFor();
  await atRest();
  await secondPage.click();
  await openContract('CN-2026-0052');
  await expectTexts(page.getByRole('tabpanel').first(), /ePBG Details.*Please download ePBG/);
  // Both waits begin before the tap, since the new page and its request could otherwise come
  // before anyone listens. They are awaited afterwards.
  const opening = context.waitForEvent('page');
  const asking = nextAddress(context);
  await tapTwice(stage.button('Download ePBG'));
  const document = await opening;
  expect(await asking).toMatch(/\/fds\?contract_number=CN-2026-0052$/);
  await document.close();
  expect(sent({ INPUT_ACTION: 'INIT_DOWNLOAD_EPBG' })).toHaveLength(1);
  await atRest();
  await stage.button('Verify ePBG').waitFor();
}

it('a seller in the office sees logs, resources and invoices as tables', async () => {
  const { page, card, atRest, errors } = stage;
  await card('CN-2026-0019').getByRole('button', { name: 'Track' }).click();
  await page.getByRole('tabpanel').first().waitFor();
  await atRest();
  await onScreen('Log Diary', changeLog);
  // The diary was left and is opened again here, so the 6 hours have to come back after the save.
  await onScreen('Log Diary', async () => expect(await hours().inputValue()).toBe('6'));
  await onScreen('Assigned Resources', () => expectTable('Registration no.', 'Seats', 'Is Active'));
  await onScreen('Invoice Details', () =>
    expectTable('Service', 'Billing Cycle', 'Billing Status'),
  );
  await downloadGuarantee();
  expect(errors).toEqual([]);
});

it('a seller whose page for paying takes the place of the app is asked before unsaved changes to a log are lost', async () => {
  const { page, card, button, atRest, openContract, showOffering } = stage;
  await openContract('CN-2026-0019');
  await button('Log Diary').first().click();
  await hours().fill('6');
  await page.getByRole('link', { name: 'Orders', exact: true }).last().click();
  await showOffering('Goods');
  await card('CN-2026-0004').getByRole('button', { name: 'Accept' }).click();
  await page.getByRole('combobox', { name: 'Billing address' }).selectOption({ index: 1 });
  await atRest();
  const pay = button('Proceed to payment').last();
  const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
  // Three attempts to leave follow. The first is cancelled in the app's own dialog, the second in
  // the browser's, and the third is confirmed and leads to the page for paying.
  await pay.click();
  await question.getByRole('button', { name: 'Cancel' }).click();
  await question.waitFor({ state: 'hidden' });
  // Code that loads the page anew knows nothing of the log, either.
  const asking = page.waitForEvent('dialog');
  // The timer lets evaluate return before the reload starts. The browser's question would
  // otherwise keep the call waiting.
  await page.evaluate('void setTimeout(() => location.reload())');
  // To dismiss the question means to stay, so the page and the entered hours are still there for
  // the next attempt.
  await (await asking).dismiss();
  await pay.click();
  await question.getByRole('button', { name: 'OK' }).click();
  await page.waitForURL('**/paymentPage.jsp');
});

it('a seller who stays when the session ends can sign on in another window, and keeps unsaved changes to a log', async () => {
  const { page, server, button, openContract } = stage;
  await openContract('CN-2026-0019');
  await button('Log Diary').first().click();
  await hours().fill('7');
  // The page learns of this with its next request, which the tap on "Orders" brings about.
  server.endSessions();
  await page.getByRole('link', { name: 'Orders', exact: true }).last().click();
  await page.getByText('Your session has ended. Please sign on again.').waitFor();
  await stayOnPage(page, () => button('OK').click());
  // The new session starts in the browser context of the page and shares its cookies, as a second
  // window would. "Try again" can then go on without a new load, which would lose the 7 hours.
  await startSession(page.context(), server, 'office1');
  await button('Try again').click();
  await openContract('CN-2026-0019');
  await button('Log Diary').first().click();
  expect(await hours().inputValue()).toBe('7');
});

it('neither the head nor the foot of the page covers the field of a log that gets the focus', async () => {
  const { page, button, openContract } = stage;
  await openContract('CN-2026-0019');
  await button('Log Diary').first().click();
  await hours().waitFor();
  const down = await page.getByRole('textbox', { name: 'Hours' }).all();
  // Going down, the next field comes into sight at the lower edge, near the foot; going back up,
  // at the upper edge, near the head. Both ways are needed to try both.
  for (const field of [...down, ...down.toReversed()]) {
    await field.focus();
    const isInSight = await field.evaluate((element) => {
      const { left, top, height } = element.getBoundingClientRect();
      // Asks which element is on top at a point within the field, 8 pixels from its left edge and
      // at half its height. A field at left 100 and top 200 with a height of 40 is tried at 108,
      // 220. If something covers it, another element is returned.
      return document.elementFromPoint(left + 8, top + height / 2) === element;
    });
    expect(isInSight).toBe(true);
  }
});
