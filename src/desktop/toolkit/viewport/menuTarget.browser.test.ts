/*
 * Checks that the latest press can still be read after its listener has returned, and that it
 * yields a point for the pointer but the pressed element for a key.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { latestPress } from '#core/events/presses';
import { menuTargetOf } from './menuTarget';

test('code that runs a moment after a press finds where the press was', async () => {
  document.body.innerHTML = '<button style="margin: 40px">Menu</button>';
  const button = page.getByText('Menu');
  const targets: unknown[] = [];
  button.element().addEventListener('click', (event: Event) => {
    event.stopPropagation();
    setTimeout(() =>
      targets.push(latestPress === event && menuTargetOf(latestPress as MouseEvent)),
    );
  });
  // After a press of an earlier test at the same point, the first one here could count as a second tap.
  await userEvent.click(document.body, { position: { x: 2, y: 2 } });
  const byPointer = { left: expect.any(Number), top: expect.any(Number) };
  await userEvent.click(button);
  await vi.waitFor(() => expect(targets).toEqual([byPointer]));
  // Enter on the focused button fires a click whose clientX and clientY are both 0, and so the
  // target is the element instead of a point.
  await userEvent.keyboard('{Enter}');
  await vi.waitFor(() => expect(targets).toEqual([byPointer, button.element()]));
  await userEvent.click(button, { button: 'right' });
  expect(latestPress?.type).toBe('contextmenu');
});
