/*
 * Checks with real and made-up input that `watchForPress` counts only trusted events, and leaves
 * out the silent keys.
 */
import { expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { watchForPress } from './presses';

it('notes what the user presses as browsers do, and nothing that code does', async () => {
  document.body.innerHTML = '<button>Orders</button>';
  const button = page.getByText('Orders');
  const notes = async (act: () => unknown) => {
    const hasPressed = watchForPress();
    await act();
    return hasPressed();
  };
  const touch = (type: string) => new PointerEvent(type, { pointerType: 'touch', bubbles: true });
  expect(await notes(() => userEvent.click(button))).toBe(true);
  expect(await notes(() => userEvent.keyboard('{Enter}'))).toBe(true);
  expect(await notes(() => userEvent.keyboard('{Escape}{Shift}'))).toBe(false);
  expect(await notes(() => (button.element() as HTMLElement).click())).toBe(false);
  // For a finger, `pointerup` is the event that counts, so only the missing trust keeps this one
  // at false.
  expect(await notes(() => button.element().dispatchEvent(touch('pointerup')))).toBe(false);
});
