/*
 * Checks the panel that shows pictures one after another, by its controls and by its timer. Both
 * tests build the panel from pairs of a name and an address, and read the address on view.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { choice } from '#server/builders/forms';
import { openItems } from './openItems';

/**
 * The third address is not one of a picture, so its turn shows an empty address.
 */
const pictures = { FRONT: 'front.png', BACK: 'back.png', SIDE: 'javascript:steal()' };

test('the controls move their own panel, and only addresses of pictures are used', async () => {
  const { cell, field } = await openItems(
    ['ONE', 'TWO'].map((id) => choice(id, 'IMAGEPANEL', pictures)),
  );
  const next = page.elementLocator(cell('TWO')).getByRole('button', { name: 'Next' });
  await next.click();
  expect([field('ONE').shown(), field('TWO').shown()]).toEqual(['front.png', 'back.png']);
  await next.click();
  expect(field('TWO').shown()).toBe('');
});

test('a panel is hidden until it has pictures, and then shows them in turn', async () => {
  const { manager, cell, field } = await openItems([choice('X', 'IMAGEPANEL', {})]);
  expect(cell('X').querySelector('.carousel')).not.toBeVisible();
  // Moves the pointer into the corner, since a carousel may pause while the pointer rests on it.
  await userEvent.hover(document.documentElement, { position: { x: 0, y: 0 } });
  // Replaces the interval functions alone, so that other waiting goes on in real time. This must
  // come before the pictures arrive and the turning starts.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  onTestFinished(() => void vi.useRealTimers());
  manager.updateComboRawStore('X', ['A', 'B'], ['a.png', 'b.png']);
  expect(cell('X').querySelectorAll('.carousel-indicators > li')).toHaveLength(2);
  expect(field('X').shown()).toBe('a.png');
  vi.advanceTimersByTime(5000);
  expect(field('X').shown()).toBe('b.png');
});
