/*
 * Presses a button by pointer, by key and with the right button, and checks that a timer started
 * in the click listener still finds that press.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { currentEvent, placeOf } from './currentEvent';

test('code that runs a moment after a press finds the place of the press', async () => {
  document.body.innerHTML = '<button style="margin: 40px">Menu</button>';
  const button = page.getByText('Menu');
  const places: unknown[] = [];
  button.element().addEventListener('click', (event: Event) => {
    // The event never bubbles up to the document, so only a capture listener there can have noted
    // it.
    event.stopPropagation();
    setTimeout(() => places.push(currentEvent === event && placeOf(currentEvent as MouseEvent)));
  });
  const byPointer = { left: expect.any(Number), top: expect.any(Number) };
  await userEvent.click(button);
  await vi.waitFor(() => expect(places).toEqual([byPointer]));
  await userEvent.keyboard('{Enter}');
  await vi.waitFor(() => expect(places).toEqual([byPointer, button.element()]));
  await userEvent.click(button, { button: 'right' });
  expect(currentEvent?.type).toBe('contextmenu');
});
