/*
 * Opens and closes the side panel through `utility` in a real browser, with fresh markup before
 * each test, and measures where the panel and the page beside it come to rest.
 */
import { beforeEach, expect, it } from 'vitest';
import { userEvent } from 'vitest/browser';
import { utility } from '../utility';
import type { SidePanelSettings } from './sidePanel';

const find = (selector: string) => document.querySelector(selector) as HTMLElement;
const panel = () => find('#panelPageContainer');

beforeEach(() => {
  // Comes before the new markup, because the panel is found by its id and the last test's panel
  // has to be there to close.
  utility.closeHeaderPopup();
  document.documentElement.dir = 'ltr';
  document.body.style.margin = '0';
  document.body.innerHTML = `
    <div id="app">
      <div id="CONTENT_DIV">Page</div>
      <div id="panelPageContainer" data-role="panel" data-position="right" style="display: none">
        <button>Orders</button>
      </div>
    </div>`;
});

// The element's own `data-position` is right, so without settings the 288 pixels run from 72 to
// 360, and `rtl` moves them to 0.
it.each<[SidePanelSettings | undefined, 'ltr' | 'rtl', panelLeft: number, pageLeft: number]>([
  [undefined, 'ltr', 72, 0],
  [undefined, 'rtl', 0, 0],
  [{ position: 'left' }, 'ltr', 0, 0],
  [{ position: 'left', display: 'push' }, 'ltr', 0, 288],
  [{ position: 'left', display: 'push' }, 'rtl', 72, -288],
  [{ display: 'reveal' }, 'ltr', 72, -288],
  [{ display: 'reveal' }, 'rtl', 0, 288],
])('with %j, written %s, it stands at %i and the page at %i', async (settings, dir, left, page) => {
  document.documentElement.dir = dir;
  utility.openHeaderPopup(settings);
  const offsets = () =>
    [panel(), find('#CONTENT_DIV')].map((element) => element.getBoundingClientRect().left);
  await expect.poll(offsets).toEqual([left, page]);
  expect(panel().getBoundingClientRect()).toMatchObject({ width: 288, top: 0, height: 780 });
  expect(document.documentElement.scrollWidth).toBe(innerWidth);
  utility.closeHeaderPopup();
  // A hidden element measures 0, so the panel gives 0 even where it stood at 72.
  await expect.poll(offsets).toEqual([0, 0]);
  expect(panel().offsetHeight).toBe(0);
});

it('a tap beside it closes it', async () => {
  utility.openHeaderPopup({ position: 'left' });
  // 340 lies past the panel, which ends at 288.
  await userEvent.click(document.documentElement, { position: { x: 340, y: 300 }, force: true });
  expect(panel().offsetHeight).toBe(0);
});
