import { afterEach, expect, it } from 'vitest';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;

afterEach(() => desk.close());

/** Runs in the page. Returns the texts of the header that are cut off by their elements or by the window. */
const textsCutOff = (): string[] =>
  [...document.querySelectorAll('#APPLICATION_HEADER_AREA *')]
    .filter((element) => {
      const { left, right } = element.getBoundingClientRect();
      const hidesRest = getComputedStyle(element).overflowX !== 'visible';
      const isCutOff = hidesRest && element.scrollWidth > element.clientWidth;
      return element.checkVisibility() && (isCutOff || left < 0 || right > innerWidth);
    })
    .map(({ textContent }) => textContent);

/** Runs in the page. If the page is larger than its window, it can be scrolled. */
const pageSize = (): number[] => {
  const { scrollWidth, scrollHeight } = document.documentElement;
  return [scrollWidth, scrollHeight];
};

it.each(['TAB', 'CARD', 'EXCARD', 'APP', 'TABLETOP', 'MENU'])(
  'the layout %s fits the window in both directions of writing',
  async (look) => {
    desk = await openDesk({ settings: { setApplicaionLayout: look } });
    const { page, server, atRest } = desk;
    const { settings } = server.marketplace.accounts.get('desk1') ?? expect.fail('No user');
    const header = page.locator('#APPLICATION_HEADER_AREA');
    for (const isRightToLeft of [false, true]) {
      settings.setLangDirectionRTL = isRightToLeft;
      await page.setViewportSize({ width: 1280, height: 800 });
      await page.reload();
      await header.getByText('Ravi Kulkarni').waitFor();
      await atRest();
      expect(await page.evaluate(() => document.documentElement.dir)).toBe(
        isRightToLeft ? 'rtl' : 'ltr',
      );
      expect(await page.evaluate(textsCutOff)).toEqual([]);
      await page.setViewportSize({ width: 1024, height: 700 });
      // The layout for the new size is only ready in the next frame.
      await expect.poll(() => page.evaluate(pageSize)).toEqual([1024, 700]);
    }
  },
);
