/*
 * Checks in a real browser that the attributes which setTip writes make a hover bring up a tip,
 * and that removing them ends this.
 */
import { afterEach, expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import '#kit/responsive/tips';
import { setTip } from './setTip';

afterEach(() => {
  document.body.replaceChildren();
});

it('an element in a modal window shows its tip above the window, as a text', async () => {
  document.body.innerHTML = '<dialog><button>Pay</button><p>Order</p></dialog>';
  document.querySelector('dialog')?.showModal();
  const button = page.getByText('Pay');
  const tip = () => document.querySelector('[role=tooltip]');
  setTip(button.element() as HTMLElement, '<img src=x>', 'x-tip');
  await userEvent.hover(button);
  expect(tip()?.textContent).toBe('<img src=x>');
  expect(tip()?.matches('dialog > .x-tip:popover-open')).toBe(true);
  setTip(button.element() as HTMLElement);
  // The pointer leaves first, so that the next hover enters the button anew.
  await userEvent.hover(page.getByText('Order'));
  await userEvent.hover(button);
  expect(tip()).toBeNull();
});
