/*
 * Checks that turning the page scrolls back to the list's start and that the second tap is
 * dropped.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { showFromTop } from './showFromTop';

test('who taps twice to turn the page sees its first row, and opens none', async () => {
  document.body.innerHTML = `<section>
    <button style="display: block; width: 100%; height: 3000px">Row</button>
    <button>Next</button>
  </section>`;
  // The row is 3000 pixels high, so reaching the button below it scrolls the list's top out of
  // view.
  const [row, next] = document.querySelectorAll('button');
  const open = vi.fn();
  row?.addEventListener('click', open);
  next?.addEventListener('click', () => showFromTop(document.querySelector('section') as Element));
  await userEvent.dblClick(page.getByText('Next'));
  expect(scrollY).toBeLessThan(100);
  expect(open).not.toHaveBeenCalled();
});
