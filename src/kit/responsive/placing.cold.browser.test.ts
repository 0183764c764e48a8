/*
 * Checks `placeBeside` with the real library, first while that is still loading and then once it
 * is there. The module keeps the library after loading it, so the test of the unloaded state has
 * to run first.
 */
import { expect, it } from 'vitest';
import { placeBeside } from './placing';

it('a box that opens before the library has loaded stays hidden until it has its position', async () => {
  document.body.innerHTML = `
    <button style="margin: 200px 100px">Menu</button>
    <p style="position: absolute; top: 0; margin: 0">Entry</p>`;
  const [anchor, box] = [...document.body.children] as [HTMLElement, HTMLElement];
  const isSeen = () => box.checkVisibility({ opacityProperty: true });
  const placed = placeBeside(anchor, box, 'bottom-start');
  // The box is hidden before the first `await` inside the call, so this holds without waiting.
  expect(isSeen()).toBe(false);
  await placed;
  expect(isSeen()).toBe(true);
  expect(box.getBoundingClientRect().top).toBeCloseTo(anchor.getBoundingClientRect().bottom, 0);
});

it('a box that fits on neither side of its anchor stands above or below it', async () => {
  document.body.innerHTML = `
    <button style="margin: 200px 45vw">?</button>
    <p style="position: absolute; width: 90vw; margin: 0">Help</p>`;
  const [anchor, box] = [...document.body.children] as [HTMLElement, HTMLElement];
  // With 45% of the width free on the left and less than 55% on the right, a box of 90% has to
  // turn to the other axis.
  expect(await placeBeside(anchor, box, 'right')).toBe('top');
  const { left, right } = box.getBoundingClientRect();
  expect([left >= 0, right <= innerWidth]).toEqual([true, true]);
});
