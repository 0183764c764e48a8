/*
 * Checks that texts stay readable when the page runs from right to left, on the phone, desktop,
 * touch and web screens. The tests judge by painted positions: a function sent into the page
 * measures characters or whole pieces of text with a range, and returns strings that the test
 * compares. One function looks for characters out of order within a text, the other gives the
 * order of the pieces in a line. The page must have drawn its texts before either runs, so each
 * test first waits for something visible.
 */
import { expect, it, onTestFinished } from 'vitest';
import { mandatory } from '#server/builders/forms';
import { desktopDriver } from '../suites/desktop/driver';
import { phoneDriver } from '../suites/phone/driver';
import { touchDriver } from '../suites/touch/driver';
import { webDriver } from '../suites/web/driver';
import { openApp } from './app';
import { formScreen } from './formScreen';
import { openWebPage } from './web/stage';

/** Runs in the page, and returns each text or amount whose characters don't stand in the order in which it is read. */
function jumbledTexts(): string[] {
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  const range = document.createRange();
  const jumbled: string[] = [];
  while (texts.nextNode()) {
    const text = texts.currentNode as Text;
    // Texts without a Latin letter or a rupee sign are left out, so one purely in Hebrew, which
    // rightly runs from right to left, isn't reported.
    if (!/[a-z₹]/i.test(text.data) || !text.parentElement?.checkVisibility()) continue;
    const marks = [...text.data].flatMap((mark, index) => {
      range.setStart(text, index);
      range.setEnd(text, index + 1);
      const { left, top, width } = range.getBoundingClientRect();
      // Spaces and characters without width have no place of their own to compare, so they drop
      // out of both orders.
      return mark.trim() && width > 0 ? { mark, left, top } : [];
    });
    // Height comes first, so a text that wraps is still read line by line. If the full stop of
    // "Hi." is painted left of the H, this gives ".Hi", which differs from "Hi." and is reported.
    const shown = marks.toSorted((one, other) => one.top - other.top || one.left - other.left);
    const read = (list: typeof marks) => list.map(({ mark }) => mark).join('');
    if (read(shown) !== read(marks)) jumbled.push(text.data.trim());
  }
  return jumbled;
}

it.each([
  [
    'seller1',
    phoneDriver,
    ['UPDATE_PROFILE_VQTPL_WS', 'OT_EBG_WS', 'LISTS_WS', 'DYV', 'SERVICE_SAMPLES_WS'],
  ],
  ['desk1', desktopDriver, ['FORMS_WS', 'LEDGER_WS']],
  ['touch1', touchDriver, ['LISTS_WS', 'WIDGETS_WS', 'WINDOWS_WS']],
  ['web1', webDriver, ['CATALOGUE_WS']],
])(
  'on a mirrored page, %s reads English texts in their own order',
  async (userName, driver, workspaces) => {
    const app = await openApp(
      {
        settings: { setLangDirectionRTL: true },
        texts: { fulfilment: { LBL_LISTS_WS: 'Lists (all)' } },
      },
      driver.device,
    );
    onTestFinished(app.close);
    const { page, atRest } = app;
    await app.startAtHome({}, '', userName);
    await page.locator('a, button, [role="tab"]').filter({ visible: true }).first().waitFor();
    for (const workspaceId of workspaces) {
      await atRest();
      await driver.goTo(page, workspaceId);
      await atRest();
      const more = page.getByRole('button', { name: 'More', exact: true });
      // Hidden texts aren't measured, so the desktop's further entries have to be opened before
      // the check.
      if (driver === desktopDriver) await more.filter({ visible: true }).first().click();
      if (workspaceId === 'WINDOWS_WS') {
        await page.getByRole('button', { name: 'Question', exact: true }).click();
        await page.getByRole('dialog').waitFor();
      }
      expect(await page.evaluate(jumbledTexts), workspaceId).toEqual([]);
    }
  },
);

it('a name that turns the order of letters around leaves the price beside it as it is', async () => {
  // U+202E turns around what follows it, up to the end of its paragraph or isolated part. Unless
  // the name is kept apart, it would reach the price, and "2,500.00" would be painted as
  // "00.005,2".
  const editAnswer = (text: string) => text.replaceAll('Office chair', 'Office chair\u202e');
  const { page, press } = await openWebPage('Catalogue', { editAnswer });
  await page.getByRole('checkbox', { name: 'Compare' }).first().check();
  await press('Compare');
  await page.getByRole('dialog').getByText('₹ 2,500.00').waitFor();
  expect(await page.evaluate(jumbledTexts)).toEqual([]);
});

/** Runs in the page, and returns the pieces of a line of text as they stand from right to left. */
function piecesFromRight(line: Element): string[] {
  const texts = document.createTreeWalker(line, NodeFilter.SHOW_TEXT);
  const range = document.createRange();
  const pieces: { text: string; right: number }[] = [];
  while (texts.nextNode()) {
    const text = (texts.currentNode as Text).data.trim();
    // The range spans the whole text, so a piece counts by its right edge, whatever the order of
    // its characters.
    range.selectNode(texts.currentNode);
    if (text) pieces.push({ text, right: range.getBoundingClientRect().right });
  }
  return pieces.toSorted((one, other) => other.right - one.right).map(({ text }) => text);
}

it.each([
  ['seller1', phoneDriver],
  ['touch1', touchDriver],
  ['web1', webDriver],
])('%s reads the star of a mandatory field after its label in Hebrew', async (userName, driver) => {
  const app = await openApp(
    {
      settings: { setLangDirectionRTL: true, setPrimaryLang: 'he_IL' },
      texts: { fulfilment: { PRICE: 'מחיר', LBL_PRICE: 'מחיר' } },
      ...formScreen([mandatory('PRICE', 'AMOUNT')]),
    },
    driver.device,
  );
  onTestFinished(app.close);
  await app.startAtHome({}, '#WORKSPACE_ID=WS1', userName);
  const label = app.page.locator('label', { hasText: 'מחיר' });
  // The first piece is the rightmost, so the star has to stand to the left of the label.
  expect(await label.evaluate(piecesFromRight)).toEqual(['מחיר', '*']);
  expect(await app.page.locator('html').getAttribute('lang')).toBe('he-IL');
});

it('a seller reads the pieces of a sentence in Hebrew from right to left', async () => {
  const app = await openApp({
    settings: { setLangDirectionRTL: true },
    texts: { fulfilment: { ORDER_CANCELLATION_REASON: 'סיבה' } },
  });
  onTestFinished(app.close);
  await app.startAtHome({}, '#WORKSPACE_ID=ORDERS_WS', 'seller1');
  const reason = app.page.locator('p', { hasText: 'סיבה' }).first();
  // The colon belongs to the second piece, so it must follow the Hebrew label and not stand before
  // it.
  expect(await reason.evaluate(piecesFromRight)).toEqual(['סיבה', expect.stringMatching(/^: \w/)]);
});

it('a number in a sentence in Hebrew begins with its sign', async () => {
  const app = await openApp({
    settings: { setLangDirectionRTL: true },
    texts: { fulfilment: { Order: 'הזמנה', 'is pending for acceptance.': 'ממתינה.' } },
  });
  onTestFinished(app.close);
  await app.startAtHome({}, '#WORKSPACE_ID=NEW_SELLER_DASHBOARD', 'seller1');
  await app.page.getByText(/^#CN-/).first().waitFor();
  // A sign that took the direction of the page would move to the right end, as in "CN-1#" for
  // "#CN-1".
  expect(await app.page.evaluate(jumbledTexts)).toEqual([]);
});
