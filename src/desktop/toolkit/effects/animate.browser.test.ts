/*
 * Runs animate on a fixed box of 50 by 80 pixels and checks where the box is on its way, what is
 * left of it at the end and when the callback runs. Some tests stop the animation at a set time,
 * and others let a very short one finish.
 */
import { afterEach, beforeEach, expect, it, test, vi } from 'vitest';
import { animate, type Effect } from './animate';
import '../base/component.css';

let box: HTMLElement;

/** Stops the effect at a quarter of its way. */
function seenAtAQuarter() {
  const [animation] = box.getAnimations();
  if (!animation) throw new Error('Nothing moves.');
  animation.pause();
  // In milliseconds: a quarter of the one second that the test below sets. With linear easing, a
  // quarter of the way is done too.
  animation.currentTime = 250;
  const { left, top } = box.getBoundingClientRect();
  return { left, top, opacity: Number(getComputedStyle(box).opacity) };
}

beforeEach(() => {
  box = document.createElement('div');
  box.style.cssText = 'position: fixed; left: 100px; top: 200px; width: 50px; height: 80px';
  document.body.append(box);
});

afterEach(() => {
  document.body.replaceChildren();
  document.body.dir = '';
  vi.restoreAllMocks();
});

// The box moves by its own size. Sliding in from the top starts 80 pixels higher, and after a
// quarter 60 are left: 200 - 60 = 140. Sliding out to "br" has gone 12.5 across and 20 down. In
// "rtl" the side "l" is the right one, so left grows.
it.each<[Effect, string, string, object]>([
  ['slideIn', 't', 'ltr', { left: 100, top: 140, opacity: 1 }],
  ['slideOut', 'br', 'ltr', { left: 112.5, top: 220, opacity: 1 }],
  ['slideOut', 'l', 'rtl', { left: 112.5, top: 200, opacity: 1 }],
  ['fadeIn', 't', 'ltr', { left: 100, top: 200, opacity: 0.25 }],
  ['ghost', 'b', 'ltr', { left: 100, top: 220, opacity: 0.75 }],
])('the effect "%s" at the side "%s" (%s) goes its way', (effect, anchor, dir, expected) => {
  document.body.dir = dir;
  animate(box, effect, { anchor, duration: 1, easing: 'linear' });
  expect(seenAtAQuarter()).toEqual(expected);
});

test('an element that goes keeps its place unseen or leaves the page, and its callback runs once', async () => {
  const done: string[] = [];
  const callback = function (this: string) {
    done.push(this);
  };
  animate(box, 'fadeOut', { duration: 0.01, callback, scope: 'gone' });
  await expect.poll(() => done).toEqual(['gone']);
  expect(getComputedStyle(box).visibility).toBe('hidden');
  expect(box.getAnimations()).toEqual([]);

  // The new effect completes the one under way.
  animate(box, 'slideIn', { duration: 60, callback, scope: 'here' });
  expect(getComputedStyle(box).visibility).toBe('visible');
  animate(box, 'ghost', { duration: 0.01, remove: true, callback, scope: 'left' });
  // No waiting here: the call of the new effect itself completes the old one, long before its 60
  // seconds are over.
  expect(done).toEqual(['gone', 'here']);
  await expect.poll(() => done).toEqual(['gone', 'here', 'left']);
  expect(box.isConnected).toBe(false);
});

test('nothing follows the effect of an element that has left with its component', async () => {
  const callback = vi.fn();
  animate(box, 'fadeOut', { duration: 0.01, callback });
  const [animation] = box.getAnimations();
  box.remove();
  await animation?.finished;
  // Gives the finish event a frame to arrive, so that a callback would have been seen.
  await new Promise(requestAnimationFrame);
  expect(callback).not.toHaveBeenCalled();
});

test('whoever wants less motion sees the end at once', () => {
  vi.spyOn(window, 'matchMedia').mockReturnValue({ matches: true } as MediaQueryList);
  const callback = vi.fn();
  animate(box, 'slideOut', { callback });
  // The callback has run before animate returns.
  expect(callback).toHaveBeenCalledOnce();
});
