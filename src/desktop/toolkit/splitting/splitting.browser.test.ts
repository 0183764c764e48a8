/*
 * Checks the split bar and the resizer in a real browser by dragging their handles with synthetic
 * mouse events and by pressing keys. The bar only reports a new size in "end", so a listener has
 * to resize the target, while the resizer changes its component during the drag. Each test draws
 * into the body, which is emptied afterwards.
 */
import { afterEach, expect, it, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Component } from '../base/component';
import '../styles/sizes.css';
import { dragBy } from './dragFixture';
import { Resizer } from './resizer';
import { SplitBar, type SplitBarSettings } from './splitBar';

const draw = (settings = {}) =>
  new Component({ width: 200, height: 100, ...settings, renderTo: document.body });

afterEach(() => {
  document.body.replaceChildren();
  document.body.removeAttribute('dir');
});

it.each<[SplitBarSettings['edge'], string, number, number]>([
  ['end', 'ltr', 40, 240],
  ['end', 'ltr', -100, 150],
  ['end', 'rtl', -40, 240],
  ['start', 'ltr', -40, 240],
  ['start', 'rtl', 200, 300],
  ['top', 'ltr', -60, 160],
  ['bottom', 'ltr', 60, 160],
])('a bar at the edge "%s" (%s), moved by %i pixels, gives %i', (edge, dir, way, expected) => {
  // The direction is read from the page when a drag starts. In "rtl" the sign turns round, so -40
  // at the "end" edge makes the box 40 wider: 200 + 40 = 240.
  document.body.dir = dir;
  const end = vi.fn();
  const bar = new SplitBar({
    target: draw(),
    edge,
    minSize: 150,
    maxSize: 300,
    listeners: { end },
  });
  document.body.append(bar.element);
  dragBy(bar.element, way, way);
  expect(end.mock.calls).toEqual([[bar, expected]]);
  dragBy(bar.element, way, way, new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  expect(end).toHaveBeenCalledOnce();
  expect(bar.element.getAttribute('style')).toBeFalsy();
});

test('the arrows move a bar along its way, within limits that are set at the start', async () => {
  const target = draw();
  const bar = new SplitBar({ target, edge: 'end' });
  // The second step to the right would give 210 + 10 = 220, which this limit cuts to 215. The
  // arrow down has no effect on an "end" edge.
  bar.on('start', () => {
    bar.maxSize = 215;
  });
  bar.on('end', (_: unknown, size: number) => target.setWidth(size));
  document.body.append(bar.element);
  bar.element.focus();
  expect(bar.element.ariaValueNow).toBe('200');
  await userEvent.keyboard('{ArrowRight}{ArrowDown}{ArrowRight}');
  expect([target.getWidth(), bar.element.ariaValueNow]).toEqual([215, '215']);
});

test('a component follows its resizer, and is as before when the user breaks off', () => {
  const target = draw({ minHeight: 80 });
  const resize = vi.fn();
  const corner = new Resizer({ target, edge: 'corner', listeners: { resize } });
  // The height would be 100 - 50 = 50, which the resizer allows, but the component's own minimum
  // raises it to 80.
  dragBy(corner.element, 30, -50);
  expect(resize.mock.calls).toEqual([[corner, 230, 80]]);
  expect(corner.element.ariaValueNow).toBe('80');
  dragBy(corner.element, 30, 50, new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  expect([target.getWidth(), target.getHeight(), resize.mock.calls.length]).toEqual([230, 80, 1]);

  const early = new Component({ height: 50 });
  const edge = new Resizer({ target: early, edge: 'bottom' });
  early.render(document.body);
  dragBy(edge.element, 30, 10);
  expect([early.width, early.getHeight()]).toEqual([undefined, 60]);
  early.destroy();
  expect(edge.hasEnded).toBe(true);
});
