/*
 * Drives the one shared sessionManager with fake timers through idle time, question, answer and
 * logout. A stub dialog records each configuration, so a test answers by calling its handlers, and
 * isOpen follows show and close. The manager's state outlives a test, so the cleanup has to reset
 * it. The last group also replaces the storage through which windows tell each other of activity.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { DialogConfig } from '#core/needs';
import { vq } from '#core/root';
import { digestOf } from '#core/values/digest';
import { systemPreferences } from '#metadata/preferences/preferences';
import { replace } from '#test/replace';
import { sessionManager } from './sessionTimer';

let questions: DialogConfig[];
let isOpen: boolean;

/**
 * Sets the flag as well, so after a refusal startSessionTimer does nothing until
 * setLoggingOut(false).
 */
const logout = vi.fn(() => sessionManager.setLoggingOut(true));
const keepAlive = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  questions = [];
  isOpen = false;
  vq.Dialog = class {
    constructor(config: DialogConfig) {
      questions.push(config);
    }
    show() {
      isOpen = true;
    }
    close() {
      isOpen = false;
    }
  };
  vq.logoutSuccess = logout;
  vq.sendActiveToken = keepAlive;
  systemPreferences.setIdleSessionTimeoutInSeconds('900');
});

afterEach(() => {
  // Switching the flag on closes the question, empties its steps and cancels both deadlines;
  // switching it off lets the next test start the timer. The count of 0 then shows that no timer
  // is left.
  sessionManager.setLoggingOut(true);
  sessionManager.setLoggingOut(false);
  expect(vi.getTimerCount()).toBe(0);
  vi.useRealTimers();
});

// A setting counts only if it is a number above 0, and is taken as milliseconds: "soon" becomes
// NaN and falls back to 14,000, while "900" means 900 ms.
it.each([
  [null, 14_000],
  ['0', 14_000],
  ['-5', 14_000],
  ['soon', 14_000],
  ['900', 900],
])('with the setting %s it asks after %i ms', (setting, delay) => {
  systemPreferences.setIdleSessionTimeoutInSeconds(setting);
  sessionManager.startSessionTimer();
  vi.advanceTimersByTime(delay - 1);
  expect(isOpen).toBe(false);
  vi.advanceTimersByTime(1);
  expect(isOpen).toBe(true);
});

it('a yes keeps the session and starts the idle time anew', () => {
  sessionManager.startSessionTimer();
  vi.advanceTimersByTime(900);
  questions[0]?.yesHandler?.();
  expect([isOpen, keepAlive.mock.calls.length]).toEqual([false, 1]);
  vi.advanceTimersByTime(900);
  expect(questions).toHaveLength(2);
  vi.advanceTimersByTime(59_999);
  expect(logout).not.toHaveBeenCalled();
});

it('input while the question is open neither answers it nor asks a second one', () => {
  sessionManager.startSessionTimer();
  vi.advanceTimersByTime(900);
  // The idle time runs out again 900 ms later, but the same step is already in the set and the
  // running minute isn't restarted, so the logout comes 60,000 ms after the question opened.
  sessionManager.startSessionTimer();
  vi.advanceTimersByTime(59_999);
  expect([questions.length, isOpen]).toEqual([1, true]);
  vi.advanceTimersByTime(1);
  expect([isOpen, logout.mock.calls.length]).toEqual([false, 1]);
});

it('an open question whose minute was stopped gets a new one when the time runs out again', () => {
  const goOn = vi.fn();
  sessionManager.ask(goOn);
  sessionManager.warningHandler.cancel();
  sessionManager.startSessionTimer();
  vi.advanceTimersByTime(900 + 59_999);
  expect([questions.length, isOpen]).toEqual([1, true]);
  // Both steps waited on the one question: goOn from the first call, and the manager's own step,
  // added when the idle time ran out. A yes runs both.
  questions[0]?.yesHandler?.();
  expect([goOn, keepAlive].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
  sessionManager.ask(goOn);
  vi.advanceTimersByTime(60_000);
  expect([goOn, logout].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
});

it('during a logout nothing asks; after a failed one the next input starts the time', () => {
  sessionManager.startSessionTimer();
  vi.advanceTimersByTime(900);
  questions[0]?.noHandler?.();
  expect(logout).toHaveBeenCalledOnce();
  sessionManager.startSessionTimer();
  vi.advanceTimersByTime(100_000);
  expect(questions).toHaveLength(1);
  // Clearing the flag starts no timer by itself; only the next startSessionTimer does.
  sessionManager.setLoggingOut(false);
  vi.advanceTimersByTime(100_000);
  expect(questions).toHaveLength(1);
  sessionManager.startSessionTimer();
  vi.advanceTimersByTime(900);
  expect(questions).toHaveLength(2);
});

it('time in the background counts, though the timers stood still', () => {
  sessionManager.startSessionTimer();
  // Moves the clock without firing timers, so only checkClock can notice the deadline.
  vi.setSystemTime(Date.now() + 899);
  sessionManager.checkClock();
  expect(isOpen).toBe(false);
  vi.setSystemTime(Date.now() + 1);
  sessionManager.checkClock();
  expect([isOpen, logout.mock.calls.length]).toEqual([true, 0]);
  vi.setSystemTime(Date.now() + 60_000);
  sessionManager.checkClock();
  expect([isOpen, logout.mock.calls.length]).toEqual([false, 1]);
});

it('a huge setting does not run out at once', () => {
  systemPreferences.setIdleSessionTimeoutInSeconds('99999999999');
  sessionManager.startSessionTimer();
  vi.advanceTimersByTime(1000);
  expect(isOpen).toBe(false);
});

describe('while the user works in another window', () => {
  let entry: string;

  // Writes an entry as another window would: the user's mark, a space and the time.
  const workElsewhere = (userId = 'U1') => {
    entry = `${digestOf(userId)} ${Date.now()}`;
  };
  const pass = (time: number) => vi.advanceTimersByTime(time);

  beforeEach(() => {
    entry = '';
    replace(vq, 'userDetails', { userId: 'U1' });
    replace(globalThis, 'localStorage', {
      getItem: () => entry,
      setItem: (_name: string, value: string) => {
        entry = value;
      },
    } as never);
    pass(2000);
    sessionManager.startSessionTimer();
  });

  it('the idle time counts from there, also if this window was stopped meanwhile', () => {
    pass(600);
    workElsewhere();
    // At 900 ms the entry is 300 ms old, so the timer gets the remaining 600 and the question
    // comes at 1500, not at 900.
    pass(600);
    expect(isOpen).toBe(false);
    pass(300);
    expect(isOpen).toBe(true);
    pass(30_000);
    workElsewhere();
    vi.setSystemTime(Date.now() + 100_000);
    // The answer time is over, but the entry is news, so the question closes instead of ending the
    // session. The entry is 100,000 ms old, which leaves an idle time of 0, and the next question
    // opens as soon as timers run.
    sessionManager.checkClock();
    expect([isOpen, logout.mock.calls.length]).toEqual([false, 0]);
    // Nobody has worked there for long, either, so the user gets a new question and time to answer it.
    pass(59_999);
    expect([questions.length, isOpen, logout.mock.calls.length]).toEqual([2, true, 0]);
  });

  it('an open question closes, but one on which something else waits stays without its limit', () => {
    pass(900);
    workElsewhere();
    sessionManager.hearOtherWindows();
    expect(isOpen).toBe(false);
    const goOn = vi.fn();
    sessionManager.ask(goOn);
    workElsewhere();
    sessionManager.hearOtherWindows();
    expect(isOpen).toBe(true);
    pass(800);
    // Only goOn waits on this question, so a yes sends no keep-alive.
    questions.at(-1)?.yesHandler?.();
    expect([goOn, keepAlive, logout].map(({ mock }) => mock.calls.length)).toEqual([1, 0, 0]);
  });

  it("another user's work doesn't count", () => {
    pass(600);
    workElsewhere('U2');
    // The entry starts with another mark, so it is ignored and the idle time still ends at 900 ms.
    sessionManager.hearOtherWindows();
    pass(300);
    expect(isOpen).toBe(true);
    workElsewhere('U2');
    pass(60_000);
    expect(logout).toHaveBeenCalledOnce();
  });

  it('nothing starts the idle time where it is stopped', () => {
    sessionManager.timeoutHandler.cancel();
    workElsewhere();
    // With no question open and no idle time running, the storage isn't even read.
    sessionManager.hearOtherWindows();
    pass(1000);
    expect(isOpen).toBe(false);
  });
});
