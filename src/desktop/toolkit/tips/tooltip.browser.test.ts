/*
 * Checks the life of a Tooltip in a real browser: shown by code, by the pointer or by keyboard
 * focus, and gone after hiding, leaving, Escape or destruction. The target sits in a modal dialog,
 * so the tip has to be placed inside that dialog to stand above it.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Tooltip } from './tooltip';

const tip = () => page.getByRole('tooltip').query();

function draw() {
  document.body.innerHTML =
    '<dialog style="margin-top: 100px"><button id="dock">Dock</button><button>Pay</button></dialog>';
  document.querySelector('dialog')?.showModal();
  return new Tooltip({ target: 'dock', text: '<b>Closed here</b>', cls: 'dock_tip' });
}

beforeEach(() => page.viewport(1200, 800));

afterEach(() => {
  document.body.replaceChildren();
});

test('code shows and hides a tip, which stands beside its target and above its window', () => {
  const tooltip = draw();
  expect([tip(), tooltip.isVisible()]).toEqual([null, false]);
  tooltip.show();
  const dock = document.getElementById('dock') as HTMLElement;
  expect(tip()?.textContent).toBe('<b>Closed here</b>');
  expect(tip()?.matches('dialog > .x-tip.dock_tip:popover-open')).toBe(true);
  expect(dock.getAttribute('aria-describedby')).toBe(tip()?.id);
  tooltip.hide();
  // Hiding takes the element off the page, so this second show has to put it back.
  tooltip.show();
  expect(tooltip.isVisible()).toBe(true);
  tooltip.destroy();
  expect([tip(), dock.getAttribute('aria-describedby')]).toEqual([null, null]);
});

test('a tip follows the pointer and the keyboard to its target, and goes with Escape', async () => {
  draw();
  await userEvent.hover(page.getByText('Dock'));
  await expect
    .poll(() => tip()?.getBoundingClientRect().bottom)
    .toBeLessThan(page.getByText('Dock').element().getBoundingClientRect().top);
  await userEvent.hover(page.getByText('Pay'));
  expect(tip()).toBeNull();
  (page.getByText('Pay').element() as HTMLElement).focus();
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}');
  expect(tip()).not.toBeNull();
  // Without this, Escape would also close the dialog and the tip would vanish along with it,
  // whatever its own key listener did.
  document.querySelector('dialog')?.addEventListener('cancel', (event) => event.preventDefault());
  await userEvent.keyboard('{Escape}');
  expect(tip()).toBeNull();
});

test('a tip that gets another target leaves the first, and can follow the pointer there', async () => {
  const tooltip = draw();
  const [dock, pay] = ['Dock', 'Pay'].map((text) => page.getByText(text).element() as HTMLElement);
  if (!dock || !pay) throw new Error('The page has no buttons.');
  pay.style.width = '600px';
  // This must be set before initTarget, which reads it when it decides whether to listen to
  // pointer moves.
  tooltip.followsPointer = true;
  tooltip.initTarget(pay);
  await userEvent.hover(dock);
  expect(tip()).toBeNull();
  const middle = () => {
    const { left = 0, width = 0 } = tip()?.getBoundingClientRect() ?? {};
    return left + width / 2 - pay.getBoundingClientRect().left;
  };
  for (const x of [200, 400]) {
    await userEvent.click(pay, { position: { x, y: 5 } });
    // The precision of -1 allows a difference below 5 pixels, so for 200 the middle may lie
    // between 195 and 205.
    await expect.poll(middle).toBeCloseTo(x, -1);
  }
});
