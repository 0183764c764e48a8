/*
 * Holds the clock and plays presses with synthetic events to check when a waiting step runs: once
 * a late click has been handled or the press is cancelled, and otherwise 100 ms after the release.
 */
import { expect, it, vi } from 'vitest';
import { holdTimers } from '#test/waiting';
import { afterPress } from './afterPress';

const raise = (type: string) => document.body.dispatchEvent(new Event(type, { bubbles: true }));

it.each([
  { end: 'pointerup', lateClick: true, rest: 0 },
  { end: 'pointerup', lateClick: false, rest: 50 },
  { end: 'pointercancel', lateClick: false, rest: 0 },
])('what covers the page waits for the end of a press: %o', ({ end, lateClick, rest }) => {
  holdTimers();
  const cover = vi.fn();
  raise('pointerdown');
  afterPress(cover);
  vi.advanceTimersByTime(1000);
  raise(end);
  if (end === 'pointerup') vi.advanceTimersByTime(50);
  if (lateClick) raise('click');
  expect(cover).not.toHaveBeenCalled();
  vi.advanceTimersByTime(rest);
  expect(cover).toHaveBeenCalledOnce();
  // The press is over, so this step runs within the call.
  afterPress(cover);
  expect(cover).toHaveBeenCalledTimes(2);
});
