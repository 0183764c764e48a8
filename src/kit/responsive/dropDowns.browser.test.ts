/*
 * Exercises the drop-downs in a real browser by tap, pointer, keyboard and back key, and measures
 * where the lists end up. Each test starts from fresh markup with one nested list near the right
 * edge of the window. The handlers sit on the document and outlive that markup, and the body and
 * the viewport outlive it too, so a test that changes those has to put them back. Most tests count
 * on a window 360 pixels wide, where an inner list stands within the outer one.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VarnelDeviceManager } from '#device/deviceData/deviceManager';
import { onBackKeyDown } from '#device/lifeCycle/backKey';
import { preferences } from '#metadata/preferences/preferences';
import { cleanMarkup } from '../document/markup/cleanMarkup';
import { closeDropDowns } from './dropDowns';

const entry = (name: string) => `<li><a href="#">${name}</a></li>`;

beforeEach(() => {
  document.body.innerHTML = `
    <div class="dropdown" style="width: max-content; margin-left: auto">
      <a href="#" class="dropdown-toggle" aria-expanded="false">Orders</a>
      <ul class="dropdown-menu">
        ${entry('Open orders')}
        <li class="dropdown dropdown-submenu">
          <a href="#" class="dropdown-toggle">Reports</a>
          <ul class="dropdown-menu">${entry('This year')}${entry('Last year')}</ul>
        </li>
        <li><input aria-label="Search"></li>
      </ul>
    </div>
    <div class="dropdown"><a href="#" class="dropdown-toggle">Help</a>
      <ul class="dropdown-menu">${entry('Questions')}</ul></div>
    <p style="margin-top: 500px">Contracts</p>`;
});

/**
 * Without exact, "Orders" would also match "Open orders", as the default search ignores case and
 * accepts parts of a text.
 */
const tap = (name: string) => userEvent.click(page.getByText(name, { exact: true }));
const isShown = (name: string) =>
  page.getByText(name, { exact: true }).element().getClientRects().length > 0;
const focused = () => document.activeElement?.textContent;

it('taps open lists and lists in lists, one branch at a time', async () => {
  const toggle = page.getByText('Orders', { exact: true }).element();
  // Some screens stop the tap at the toggle.
  toggle.addEventListener('click', (event) => event.stopImmediatePropagation());
  await tap('Orders');
  expect(toggle.getAttribute('aria-expanded')).toBe('true');
  await tap('Reports');
  expect(isShown('Last year')).toBe(true);
  // Closing spares the boxes around the tapped toggle, so only the inner list goes and the outer
  // one stays.
  await tap('Reports');
  expect([isShown('Last year'), isShown('Open orders')]).toEqual([false, true]);
  await userEvent.click(page.getByLabelText('Search'));
  expect(isShown('Open orders')).toBe(true);
  // This toggle stands outside the first drop-down, so nothing there is spared.
  await tap('Help');
  expect([isShown('Open orders'), isShown('Questions')]).toEqual([false, true]);
  await tap('Contracts');
  expect(isShown('Questions')).toBe(false);
  expect(toggle.getAttribute('aria-expanded')).toBe('false');
});

it('the back key closes the lists, and leaves the screen only after that', async () => {
  vi.spyOn(VarnelDeviceManager.getInstance(), 'getPlatform').mockReturnValue('Android');
  vi.spyOn(navigation, 'canGoBack', 'get').mockReturnValue(true);
  const back = vi.spyOn(history, 'back').mockImplementation(() => {});
  await tap('Orders');
  await tap('Reports');
  // The first press finds open lists, closes them and counts as used. Only the second may go back
  // in the history.
  onBackKeyDown();
  expect([isShown('Open orders'), back.mock.calls.length]).toEqual([false, 0]);
  onBackKeyDown();
  expect(back).toHaveBeenCalledOnce();
});

it('a text that looks like an open list takes neither the back key nor the escape key', async () => {
  document.body.innerHTML = cleanMarkup('<b class="dropdown open">Text</b>');
  await expect.poll(() => document.querySelector('b')).not.toBeNull();
  vi.spyOn(VarnelDeviceManager.getInstance(), 'getPlatform').mockReturnValue('Android');
  vi.spyOn(navigation, 'canGoBack', 'get').mockReturnValue(true);
  // The method may still carry the spy of an earlier test, so its old calls are cleared before
  // counting.
  const back = vi
    .spyOn(history, 'back')
    .mockClear()
    .mockImplementation(() => {});
  // The drop-downs listen on the document in the capture phase, before the body. One call here
  // shows that they let the key pass.
  const keys = vi.fn();
  document.body.addEventListener('keydown', keys, { once: true });
  await userEvent.keyboard('{Escape}');
  onBackKeyDown();
  expect([keys.mock.calls.length, back.mock.calls.length]).toEqual([1, 1]);
});

it('a double tap opens a list, and another one closes it', async () => {
  const toggle = page.getByText('Orders', { exact: true });
  // Opening drops the second tap. Otherwise that would close the list at once.
  await userEvent.dblClick(toggle);
  expect(isShown('Open orders')).toBe(true);
  await userEvent.dblClick(toggle);
  expect(isShown('Open orders')).toBe(false);
});

it('a list stays inside the window when a long entry of an inner one widens it', async () => {
  page.getByText('Last year').element().textContent = 'Orders of the last year, '.repeat(3);
  await tap('Orders');
  await tap('Reports');
  const outer = document.querySelector('.open > .dropdown-menu')?.getBoundingClientRect();
  // The list is moved until 4 pixels remain at the right. If its right edge were at 420 in a
  // window 360 wide, it would move left by 420 + 4 - 360 = 64.
  expect(outer?.right).toBeLessThan(innerWidth);
  expect(outer?.left).toBeGreaterThan(0);
});

it('a list that is too long for both sides of its control stays inside the window', async () => {
  document.body.style.paddingTop = '420px';
  // The style is on the body itself, which new inner markup does not reset.
  onTestFinished(() => document.body.removeAttribute('style'));
  const menu = document.querySelector('.dropdown-menu') as HTMLElement;
  menu.insertAdjacentHTML('beforeend', entry('Next').repeat(9));
  await tap('Orders');
  // The position may arrive only after the tap has ended, so the test waits for it before
  // measuring.
  await expect.poll(() => menu.style.top).not.toBe('');
  expect(menu.getBoundingClientRect().top).toBeGreaterThan(0);
});

it('an entry closes its list after the tap', async () => {
  await tap('Orders');
  await tap('Open orders');
  expect(isShown('Open orders')).toBe(false);
});

it('a list stays inside the window, and its inner lists too', async () => {
  for (const [width, isBeside] of [
    [360, false],
    [1000, true],
  ] as const) {
    await page.viewport(width, 780);
    await tap('Orders');
    await tap('Reports');
    const [outer, inner] = [...document.querySelectorAll('.open > .dropdown-menu')].map((menu) =>
      menu.getBoundingClientRect(),
    );
    if (!outer || !inner) throw new Error('A list is closed.');
    expect([outer.right <= width, inner.right <= width]).toEqual([true, true]);
    // The outer list stands at the right edge. In the wide window the inner one therefore has to
    // go to its left, with one pixel allowed for rounding. In the narrow one it lies within the
    // outer list, so its right edge is further right.
    expect(inner.right <= outer.left + 1).toBe(isBeside);
    // The next round taps the same toggle, which would close a list that was still open.
    closeDropDowns();
  }
  await page.viewport(360, 780);
});

it.each([
  [false, 'right'],
  [true, 'left'],
])(
  'with room on both sides, and mirrored %s, an inner list opens to the %s',
  async (mirrored, side) => {
    preferences.setLangDirectionRTL(mirrored);
    onTestFinished(() => preferences.setLangDirectionRTL(false));
    onTestFinished(() => page.viewport(360, 780));
    await page.viewport(1000, 780);
    // Centring the drop-down leaves room on both sides, so the reading direction alone decides the
    // side.
    document.querySelector<HTMLElement>('.dropdown')?.style.setProperty('margin', '0 auto');
    await tap('Orders');
    await tap('Reports');
    const leftOf = (name: string) => page.getByText(name).element().getBoundingClientRect().left;
    const sideNow = () => (leftOf('Last year') < leftOf('Open orders') ? 'left' : 'right');
    await expect.poll(sideNow).toBe(side);
  },
);

it('an inner list that opens under the pointer stays inside the window', async () => {
  await page.viewport(1000, 780);
  document.querySelector('.dropdown-menu')?.classList.add('vq-dropdown-dynamic');
  const inner = document.querySelector('.dropdown-submenu > .dropdown-menu') as HTMLElement;
  // This puts the inner list right beside the outer one, past the edge of the window, so the
  // mouseenter handler has to move it.
  inner.style.left = '100%';
  await userEvent.hover(page.getByText('Reports'));
  const right = () => inner.getBoundingClientRect().right;
  await vi.waitFor(() => expect(right()).toBeLessThanOrEqual(1000));
  // A hidden list would measure 0 and pass the check above, so this also proves that it is shown.
  expect(right()).toBeGreaterThan(0);
  await page.viewport(360, 780);
});

it('works by keyboard', async () => {
  page.getByText('Orders', { exact: true }).element().focus();
  // The toggle is no entry of its own list, so its index is -1, and the step down lands on (-1 +
  // 1) = 0, the first entry.
  await userEvent.keyboard('{ArrowDown}');
  expect(focused()).toBe('Open orders');
  // The arrow moves to Reports, and the space then presses it like a tap.
  await userEvent.keyboard('{ArrowDown} ');
  expect(isShown('Last year')).toBe(true);
  // Four links are visible now, so two steps lead from index 1 to index 3. One more gives (3 + 1)
  // % 4 = 0, the first again.
  await userEvent.keyboard('{ArrowDown}{ArrowDown}');
  expect(focused()).toBe('Last year');
  await userEvent.keyboard('{ArrowDown}');
  expect(focused()).toBe('Open orders');
  // Up from index 0 gives -1, which at() reads as the last entry, inside the inner list. Escape
  // then closes only that list and focuses its toggle.
  await userEvent.keyboard('{ArrowUp}{Escape}');
  expect([focused(), isShown('Last year'), isShown('Open orders')]).toEqual([
    'Reports',
    false,
    true,
  ]);
  // From Reports, the nearest drop-down still open is the outer one.
  await userEvent.keyboard('{Escape}');
  expect([focused(), isShown('Open orders')]).toEqual(['Orders', false]);
});
