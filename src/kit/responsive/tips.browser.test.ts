/*
 * Tests tooltips and pop-overs with real pointer, focus and key input, which reaches the listeners
 * that tips adds to the document as it loads. The visible tip is kept in that module and not in
 * the markup, so it can outlast the body that a test replaces. Touch behaviour depends on a
 * property of the root element, which some tests define and which is deleted after each test.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VarnelDeviceManager } from '#device/deviceData/deviceManager';
import { onBackKeyDown } from '#device/lifeCycle/backKey';
import { $ } from '../document/jquery';
import './tips';
import { openWindow } from './windows';

const tips = () => [...document.querySelectorAll('[role=tooltip]')];
const texts = () => tips().map((tip) => tip.textContent);

beforeEach(async () => {
  // The title "<b>Pay</b>" has to appear with its tags, as titles are set as plain text. The image
  // would set window.hit if its error handler ran.
  document.body.innerHTML = `
    <p>Contracts</p>
    <button data-toggle="tooltip" data-placement="bottom" data-original-title="<b>Pay</b>">Pay</button>
    <button data-toggle="popover" data-original-title="Buyer"
      data-content="<i>Asha</i><img src=x onerror='window.hit = 1'>">Who</button>`;
  await userEvent.hover(page.getByText('Contracts'));
});

afterEach(() => {
  Reflect.deleteProperty(document.documentElement, 'ontouchstart');
});

/**
 * Without "configurable", afterEach couldn't delete the property, and the later tests would run as
 * on a touch device.
 */
const pretendTouchDevice = () =>
  Object.defineProperty(document.documentElement, 'ontouchstart', {
    value: null,
    configurable: true,
  });

it('pointing or focus shows the text, one at a time', async () => {
  const button = page.getByRole('button', { name: 'Pay' });
  await userEvent.hover(button);
  expect(texts()).toEqual(['<b>Pay</b>']);
  expect(button.element().getAttribute('aria-describedby')).toBe(tips()[0]?.id);
  await expect
    .poll(() => Number(tips()[0]?.getBoundingClientRect().top))
    .toBeGreaterThan(button.element().getBoundingClientRect().bottom);
  // This raises no pointer event, so the tip closes only at the next move.
  button.element().remove();
  await userEvent.hover(page.getByText('Contracts'));
  expect(tips()).toEqual([]);
  // After a click, the browser shows the focus only once a key has been pressed.
  await userEvent.keyboard('{Escape}');
  page.getByText('Who').element().focus();
  // Title and content are separate parts of the box, so their texts join without a space.
  expect(texts()).toEqual(['BuyerAsha']);
  await userEvent.keyboard('{Escape}');
  expect(tips()).toEqual([]);
});

it('a tip goes with its element, and the back key closes it before the screen', async () => {
  pretendTouchDevice();
  vi.spyOn(VarnelDeviceManager.getInstance(), 'getPlatform').mockReturnValue('Android');
  // A back key that the tip doesn't take would show up here, and doesn't lead away from the test
  // page.
  const back = vi.spyOn(history, 'back').mockImplementation(() => {});
  await userEvent.click(page.getByText('Who'));
  // The pointer still rests on the button, but on a touch device that doesn't count, so the open
  // tip takes the key.
  onBackKeyDown();
  expect([tips(), back.mock.calls]).toEqual([[], []]);
  await userEvent.click(page.getByText('Who'));
  expect(tips()).toHaveLength(1);
  // Here the tip has to go without a move of the pointer, through the whenRemoved call in showTip.
  $(document.body).children('button').remove();
  expect(tips()).toEqual([]);
});

it('the escape key closes a pop-over, and only then the window around it', async () => {
  const onEscape = vi.fn();
  const window = document.body.appendChild(document.createElement('div'));
  window.append(page.getByText('Who').element());
  openWindow(window, { onEscape });
  await userEvent.click(page.getByText('Who'));
  // The tip hears the key first, because its listener on the document runs in the capture phase.
  // The window's handler gets the second press.
  await userEvent.keyboard('{Escape}');
  expect([tips(), onEscape.mock.calls]).toEqual([[], []]);
  await userEvent.keyboard('{Escape}');
  expect(onEscape).toHaveBeenCalledOnce();
});

it('on a touch device only a tap shows something, and a second one hides it', async () => {
  pretendTouchDevice();
  // A tap looks for pop-overs alone, and pointing or focus opens nothing on a touch device.
  await userEvent.click(page.getByRole('button', { name: 'Pay' }));
  expect(tips()).toEqual([]);
  const button = page.getByText('Who');
  // The second half of the double tap hides the tip and shows it again at once. The separate click
  // further down closes it.
  await userEvent.dblClick(button);
  expect(texts()).toEqual(['BuyerAsha']);
  await userEvent.hover(page.getByText('Asha'));
  expect(tips()[0]?.querySelector('i')).not.toBeNull();
  await userEvent.click(button);
  expect(tips()).toEqual([]);
  expect(window).not.toHaveProperty('hit');
});

it('a mouse gets into a long pop-over to scroll it and to copy from it', async () => {
  const who = page.getByText('Who').element() as HTMLElement;
  who.style.cssText = 'position: fixed; top: 50%; right: 0';
  // Sixty paragraphs are more than the box can show, so it has to scroll.
  who.dataset.content = '<p>Late again.</p>'.repeat(60);
  await userEvent.click(who);
  const box = tips()[0] as HTMLElement;
  await expect.poll(() => box.getBoundingClientRect().top).toBeGreaterThan(0);
  expect(box.scrollHeight).toBeGreaterThan(box.clientHeight);

  // The click has left the focus on the button, which counts as use, so the pop-over stays.
  await userEvent.hover(page.getByText('Contracts'));
  expect(tips()).toEqual([box]);
  const line = page.getByText('Late again.').first();
  // Selected text in the box counts as use by itself, wherever the focus is.
  await userEvent.tripleClick(line);
  await userEvent.hover(page.getByText('Contracts'));
  expect(tips()).toEqual([box]);
  // Another marked element replaces even a pop-over in use.
  await userEvent.hover(page.getByRole('button', { name: 'Pay' }));
  expect(texts()).toEqual(['<b>Pay</b>']);
  await userEvent.click(who);
  // A tap on plain text closes what pointing there has left open.
  await userEvent.click(page.getByText('Contracts'));
  expect(tips()).toEqual([]);
});
