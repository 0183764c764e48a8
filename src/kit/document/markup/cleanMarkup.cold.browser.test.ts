/*
 * Draws markup before the cleaner is there: the plain words show first, then the bold tag appears
 * without its `onclick`.
 */
import { expect, it } from 'vitest';
import { cleanMarkup } from './cleanMarkup';

it('markup that is drawn before the cleaner has loaded gets its form when the cleaner is there', async () => {
  document.body.innerHTML = cleanMarkup('Pay <b onclick="hit()">now</b>');
  const box = document.body.firstElementChild;
  expect(box?.innerHTML).toBe('Pay now');
  await expect.poll(() => box?.innerHTML).toBe('Pay <b>now</b>');
});
