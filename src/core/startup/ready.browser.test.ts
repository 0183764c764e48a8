/*
 * Checks that `whenReady` runs its function without an explicit call of `ready`.
 */
import { expect, it } from 'vitest';
import { whenReady } from './ready';

it('opens by itself on a page that has finished loading', async () => {
  await new Promise<void>(whenReady);
  expect(document.readyState).toBe('complete');
});
