/*
 * Checks the ways into a workspace for each of the sample's touch layouts, and that a swipe along
 * the footer doesn't open an entry. `start` creates the user with the wanted layout, fills the
 * shared `app` and `page`, and returns when the header is there. The swipe test sends raw touch
 * events through the browser's debugging protocol, as it needs a finger that moves in steps.
 */
import type { Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { touch1 } from '#server/users';
import { type App, openApp } from '../app';

let app: App;
let page: Page;

afterEach(() => app.close());

async function start(layout: string): Promise<void> {
  app = await openApp({ users: [touch1(layout)] }, { hasTouch: true });
  ({ page } = app);
  await app.startAtHome({}, '', 'touch1');
  await page.locator('#HEADER_DIV .default_logout').waitFor();
}

const cards = '.workspaceIconBlock';
const strip = '.full_continer .iconblock';
const panel = '#panelPageMenu button';

it.each([
  ['CARD', cards],
  ['MORVANE', cards],
  ['EXCARD', panel],
  ['MENU', panel],
  ['APP', strip],
  ['TABLETOP', strip],
  ['TAB', strip],
])('with the layout %s the user gets to a workspace by %s', async (layout, ways) => {
  await start(layout);
  // With these layouts the entries stand in a panel that has to be opened first. The others show
  // them at once.
  if (ways === panel) await page.locator('.default_navigation_button').tap();
  const names = async () => (await page.locator(ways).allInnerTexts()).map((name) => name.trim());
  await expect.poll(names).toEqual(expect.arrayContaining(['Lists', 'Sales charts']));
  // The comparison above allows further names, so entries without a text need a check of their
  // own.
  expect(await names()).not.toContain('');
  await page.locator(ways, { hasText: 'Lists' }).tap();
  await page.locator('#LISTS_WS_WORKSPACE_CONTAINER').waitFor();
  // Content that sticks out to the right makes the scroll width grow, so a larger number means
  // that the page can be moved sideways.
  const width = await page.evaluate(() => document.documentElement.scrollWidth);
  expect(width).toBe(360);
});

it('a tap that ends a swipe along the footer opens nothing', async () => {
  await start('MORVANE');
  const message = page.getByText('System error occur');
  const scroller = page.locator('#footerInnerScroller');
  const entry = scroller.locator('.error');
  // A loading sign would receive the swipe, and a footer without its entries would not move.
  await app.atRest();
  // The finger moves 100 pixels, from 300 to 200, and the footer needs more hidden width than that
  // to follow it all the way.
  await expect
    .poll(() => scroller.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth))
    .toBeGreaterThan(100);
  // The page must be listening before the finger moves, so the promise itself is not awaited here.
  const swipe = await scroller.evaluateHandle((element) => ({
    tappedAtEnd: new Promise<boolean>((resolve) => {
      // The click is made inside the page, right when the scrolling ends. A tap sent from the test
      // would arrive later, perhaps after the protection has been lifted.
      const tap = () => {
        element.querySelector<HTMLElement>('.error')?.click();
        resolve(true);
      };
      element.addEventListener('scrollend', tap, { once: true });
    }),
  }));
  const browser = await app.context.newCDPSession(page);
  // Each position becomes a touch point at the height of the footer. The end has no positions,
  // since no finger is left on the screen.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...positions: number[]) =>
    browser.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: positions.map((x) => ({ x, y: 750 })),
    });
  await touch('touchStart', 300);
  for (const x of [280, 240, 200]) await touch('touchMove', x);
  await touch('touchEnd');
  expect(await swipe.evaluate(({ tappedAtEnd }) => tappedAtEnd)).toBe(true);
  expect(await message.count()).toBe(0);
  // Once the class is gone the same entry must work, which shows that the missing message was due
  // to the swipe and not to a dead entry.
  await page.locator('#footerInnerScroller:not(.preventClickOnScroll)').waitFor();
  await entry.tap();
  await message.waitFor();
});
