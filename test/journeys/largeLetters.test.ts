/*
 * These tests enlarge the browser's standard letter size over a devtools session, then run a
 * measuring function inside the page. The function returns the texts that fail, so an empty list
 * is the pass and a failure names the words at fault. The browser receives only the source of such
 * a function, so it must not use anything from this module. Each test opens an app of its own and
 * registers its closing at once, so that a failed expectation doesn't leave it open.
 */
import { expect, it, onTestFinished } from 'vitest';
import { choice, item, mandatory } from '#server/builders/forms';
import { cleaning } from '#server/features/services/testMarket';
import { phoneDriver } from '../suites/phone/driver';
import { touchDriver } from '../suites/touch/driver';
import { webDriver } from '../suites/web/driver';
import { openApp } from './app';
import { formScreen } from './formScreen';
import { openServices } from './serviceStage';

/** Runs in the page, and returns the texts whose lines are lower than their letters. */
function overlappingTexts(): string[] {
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  const overlapping: string[] = [];
  while (texts.nextNode()) {
    const { data, parentElement } = texts.currentNode as Text;
    // The line breaks and spaces between elements are text nodes too, and hidden texts can't
    // overlap anything that is seen.
    if (!data.trim() || !parentElement?.checkVisibility()) continue;
    const { fontSize, lineHeight } = getComputedStyle(parentElement);
    // A line height of "normal" parses to NaN, and a comparison with NaN is false, so only lines
    // with a computed length can be reported. Letters of 32 px in lines of 20 px are.
    if (Number.parseFloat(lineHeight) < Number.parseFloat(fontSize)) overlapping.push(data.trim());
  }
  return overlapping;
}

it.each([
  ['seller1', phoneDriver],
  ['touch1', touchDriver],
  ['web1', webDriver],
])(
  'with letters of twice the size in the browser, %s reads every line of a form',
  async (userName, driver) => {
    const options = formScreen([
      mandatory('PRICE', 'AMOUNT'),
      item('BUYER', 'TEXT', { editableInd: 'N', value: 'Public Works' }),
      item('SITE', 'HYPERLINK'),
      choice('PAID', 'CHECKBOX_GROUP', { Y: 'Paid', N: 'Open' }),
    ]);
    const app = await openApp(options, driver.device);
    onTestFinished(app.close);
    await app.startAtHome({}, '#WORKSPACE_ID=WS1', userName);
    const label = app.page.locator('label', { hasText: 'PRICE' });
    // The style is read anew at each call, so the same function measures before and after the
    // change.
    const size = () => label.evaluate((one) => Number.parseFloat(getComputedStyle(one).fontSize));
    const usual = await size();
    const browser = await app.context.newCDPSession(app.page);
    await browser.send('Page.setFontSizes', { fontSizes: { standard: 32 } });
    // This shows that the new size reaches the form at all. With letters of a fixed size, the next
    // check would pass without testing anything.
    expect(await size()).toBe(2 * usual);
    expect(await app.page.evaluate(overlappingTexts)).toEqual([]);
  },
);

/** Runs in the page, and returns the pairs of texts in the first order that are written over each other. */
function crossingTexts(): string[] {
  const order = document.querySelector('.zav-order') as Element;
  const boxes = [...order.querySelectorAll('li > span, button')].map((part) => {
    // A range around the contents measures the text itself, without the padding of its element.
    const text = document.createRange();
    text.selectNodeContents(part);
    return { name: part.textContent, box: text.getBoundingClientRect() };
  });
  // Each part is compared only with those after it, so a pair is named once. Two sides suffice as
  // long as later parts stand to the right or below. The 4 px allow line boxes to touch: if a text
  // ends at 40, one that starts at 37 passes, and one at 35 counts if it also starts left of the
  // first one's right edge.
  return boxes.flatMap(({ name, box }, index) =>
    boxes
      .slice(index + 1)
      .filter(({ box: next }) => next.left < box.right && next.top < box.bottom - 4)
      .map((next) => `${name}, ${next.name}`),
  );
}

it('the stages and buttons of an order keep apart, however large the letters are', async () => {
  const app = await openApp({}, { viewport: { width: 320, height: 640 } });
  onTestFinished(app.close);
  await app.startAtHome({}, '#WORKSPACE_ID=ORDERS_WS');
  // The measuring function doesn't wait, and would throw if there were no order yet.
  await app.page.locator('.zav-order .staround').first().waitFor();
  const browser = await app.context.newCDPSession(app.page);
  for (const standard of [16, 18, 21, 32]) {
    await browser.send('Page.setFontSizes', { fontSizes: { standard } });
    expect(await app.page.evaluate(crossingTexts), `${standard} px`).toEqual([]);
  }
});

/** Runs in the page, and returns the words that go on in a second line. */
function brokenWords(): string[] {
  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  const range = document.createRange();
  const broken: string[] = [];
  while (texts.nextNode()) {
    const text = texts.currentNode as Text;
    if (!text.parentElement?.checkVisibility() || text.parentElement.closest('.sr-only, svg'))
      continue;
    // Only letters and digits form a word, so a text may still break at a hyphen or a slash. The
    // index counts the same units as the offsets of a range.
    for (const { 0: word, index } of text.data.matchAll(/[\p{L}\d]+/gu)) {
      range.setStart(text, index);
      range.setEnd(text, index + word.length);
      const { height } = range.getBoundingClientRect();
      const { fontSize } = getComputedStyle(text.parentElement);
      // The box of a word that goes on in a second line covers both lines. At 32 px the limit is
      // 64: a single line of 40 px stays below it, and two of them make about 80.
      if (height > 2 * Number.parseFloat(fontSize)) broken.push(word);
    }
  }
  return broken;
}

it.each([
  [
    'seller1',
    phoneDriver,
    ['ORDERS_WS', 'CLAIMS_WS', 'REQUESTS_WS', 'TILES_WS', 'WIDGETS_WS', 'DYV'],
  ],
  ['touch1', touchDriver, ['', 'PAYMENT', 'LISTS_WS', 'MARKET_FORMS_WS']],
  ['web1', webDriver, ['CATALOGUE_WS', 'SUPPLIERS_WS']],
])('with letters of twice the size, %s reads whole words', async (userName, driver, workspaces) => {
  const app = await openApp();
  onTestFinished(app.close);
  await app.startAtHome({}, '', userName);
  await app.page.locator('h1').first().waitFor();
  const browser = await app.context.newCDPSession(app.page);
  await browser.send('Page.setFontSizes', { fontSizes: { standard: 32 } });
  for (const workspaceId of workspaces) {
    // An empty id stands for the screen that the start has already opened.
    if (workspaceId) await driver.goTo(app.page, workspaceId);
    await app.atRest();
    expect(await app.page.evaluate(brokenWords), workspaceId).toEqual([]);
    // Words would also stay whole if the page grew wider than the window, so sideways scrolling is
    // ruled out as well.
    const isWider = await app.page.evaluate(
      () => document.documentElement.scrollWidth > innerWidth,
    );
    expect(isWider, workspaceId).toBe(false);
  }
});

it.each(['Assigned Resources', 'Log Diary'])(
  'with letters of twice the size, the seller of a service reads whole words under "%s"',
  async (name) => {
    const { page, context, atRest, openContract, close } = await openServices();
    onTestFinished(close);
    const browser = await context.newCDPSession(page);
    // The size is set before the contract opens, so all its screens are first laid out with large
    // letters.
    await browser.send('Page.setFontSizes', { fontSizes: { standard: 32 } });
    await openContract(cleaning.contract_number);
    await page.getByRole('tabpanel').first().getByRole('button', { name }).first().tap();
    // Without rows, there would be few words to measure, and the check would prove little.
    await page.locator('tbody input').first().waitFor();
    await atRest();
    expect(await page.evaluate(brokenWords)).toEqual([]);
  },
);
