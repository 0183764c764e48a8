/*
 * Fake timers drive the repeated checks of a launch, to show how it ends by timeout or by a
 * successor. The launch is kept in module state that both tests share, so each must leave it
 * ended.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { LOGGER } from '#core/log/logger';
import { currentLaunch, isLaunching, startLaunch } from './currentLaunch';

beforeEach(() => void vi.useFakeTimers());

afterEach(() => void vi.useRealTimers());

test('a launch gives up in the end, takes its mask off and says so in the log', () => {
  const log = vi.spyOn(LOGGER, 'error').mockReturnValue();
  const [goOn, unmask] = [vi.fn(), vi.fn()];
  const launch = startLaunch('DESK');
  launch.own(unmask);
  launch.waitFor(() => false, goOn);
  // Checks come every 300 ms, so the hundredth falls on 30,000 ms, where the wait is over. At
  // 29,000 ms it still runs.
  vi.advanceTimersByTime(29_000);
  expect([isLaunching(), unmask.mock.calls.length]).toEqual([true, 0]);
  vi.advanceTimersByTime(2000);
  expect([isLaunching(), unmask.mock.calls.length]).toEqual([false, 1]);
  expect(log).toHaveBeenCalledOnce();
  expect([goOn.mock.calls.length, vi.getTimerCount()]).toEqual([0, 0]);
});

test('a new launch ends the one that waits', () => {
  const goOn = vi.fn();
  let isThere = false;
  startLaunch('DESK').waitFor(() => isThere, goOn);
  const next = startLaunch('NEWS');
  isThere = true;
  vi.advanceTimersByTime(1000);
  expect(goOn).not.toHaveBeenCalled();
  expect(currentLaunch()).toBe(next);
  // The first check runs at once, so no timer has to advance.
  next.waitFor(() => isThere, goOn);
  expect(goOn).toHaveBeenCalledOnce();
  next.destroy();
});
