import { expect, it } from 'vitest';
import './tapNumbers';

/** Taps as a phone's browser reports them: each of them is the first. */
function tap(place: Partial<PointerEventInit> = {}): number {
  const tapped = new PointerEvent('click', { detail: 1, pointerType: 'touch', ...place });
  document.body.dispatchEvent(tapped);
  return tapped.detail;
}

const pause = () => new Promise((resolve) => setTimeout(resolve, 450));

it('taps of a finger are numbered while they follow each other at one place', async () => {
  expect([tap({ clientX: 50 }), tap({ clientX: 55 }), tap({ clientX: 52 })]).toEqual([1, 2, 3]);
  expect(tap({ clientX: 150 })).toBe(1);
  await pause();
  expect(tap({ clientX: 150 })).toBe(1);
});

it('a browser that counts by itself is believed, and so is a mouse', async () => {
  await pause();
  expect([tap(), tap({ detail: 2 })]).toEqual([1, 2]);
  expect([tap({ pointerType: 'mouse' }), tap({ pointerType: 'mouse' })]).toEqual([1, 1]);
});
