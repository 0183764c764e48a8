/*
 * Runs the idle session on a fake clock, and checks when the question comes, what its countdown
 * shows and when the user is logged out. The setup makes the question due after 1000 ms without
 * activity and the logout after 4000 ms, both counted from the last touch. Tests then move the
 * timers, or just the clock to imitate a stop in the background.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import { digestOf } from '#core/values/digest';
import { systemPreferences } from '#metadata/preferences/preferences';
import { usePlainDialogs } from '#test/forms/plainDialogs';
import { replace } from '#test/replace';
import { beginPage } from '../page/pageFixture';
import { utility } from '../page/utility';
import './idleSession';

const logoutUser = vi.spyOn(utility, 'logoutUser').mockReturnValue();
const questions = () => document.querySelectorAll('dialog').length;
const shownSeconds = () => document.querySelector('#stopWatch')?.textContent;
const touch = () => document.body.dispatchEvent(new TouchEvent('touchstart', { bubbles: true }));
const press = (label: string) =>
  [...document.querySelectorAll('dialog button')]
    .find(({ textContent }) => textContent === label)
    ?.dispatchEvent(new MouseEvent('click', { bubbles: true }));

/**
 * Both values act as milliseconds, and null leaves the default. The touch comes last because the
 * deadlines read the settings when they start.
 */
function start(idleTime: string | null, logoutTime: string | null): void {
  systemPreferences.setIdleSessionTimeoutInSeconds(idleTime);
  systemPreferences.setMaxInactiveInterval(logoutTime);
  touch();
}

beforeAll(() => {
  // Comes before the page begins, so that timers started with it are fake too.
  vi.useFakeTimers();
  return beginPage();
});
beforeEach(() => {
  logoutUser.mockClear();
  usePlainDialogs();
  VRB.addBundle(VRB.getFWBundleKey(), {
    LBL_SESSION_TIMEOUT: 'Idle',
    LBL_TIMEOUT_CLOSE: 'Ends in',
  });
  start('1000', '4000');
});
afterEach(() => {
  // Cancels both deadlines and closes the question. What remains is the short delay before
  // `logoutUser`, which the next line runs out.
  vq.idleSessionTimeout.idleLogout();
  vi.runAllTimers();
  expect([questions(), vi.getTimerCount()]).toEqual([0, 0]);
});
afterAll(() => void vi.useRealTimers());

it('asks an idle user once, and counts down to the end of the session', () => {
  vi.advanceTimersByTime(1000);
  expect([questions(), shownSeconds()]).toEqual([1, '3']);
  expect(document.querySelector('dialog')?.textContent).toContain('Ends in 3 Second(s)');
  vi.advanceTimersByTime(1500);
  expect(shownSeconds()).toBe('2');
  touch();
  vi.advanceTimersByTime(1000);
  expect([questions(), shownSeconds()]).toEqual([1, '3']);
  // The logout is due 4000 ms after the touch, and `logoutUser` follows 100 ms later: 1000 + 3099
  // is one short of 4100.
  vi.advanceTimersByTime(3099);
  expect([questions(), logoutUser.mock.calls.length]).toEqual([0, 0]);
  vi.advanceTimersByTime(1);
  expect(logoutUser).toHaveBeenCalledOnce();
});

it('a fraction shows at first, and the countdown ends at 0', () => {
  start('500', '2000');
  vi.advanceTimersByTime(500);
  // (2000 - 500) / 1000 is 1.5. Ticks count down from the whole part, so the first one shows 1 - 1
  // = 0.
  expect(shownSeconds()).toBe('1.5');
  vi.advanceTimersByTime(1000);
  expect(shownSeconds()).toBe('0');
});

it.each([
  ['OK', 0],
  ['Cancel', 1],
])('%s closes the question, and logs out %i times', (label, count) => {
  vi.advanceTimersByTime(1000);
  // The click is also a sign of life and restarts both deadlines before the button's handler runs.
  // "Cancel" must therefore cancel them, or the question would return after 1000 ms as it does
  // after "OK".
  press(label);
  expect(questions()).toBe(0);
  vi.advanceTimersByTime(999);
  expect(logoutUser).toHaveBeenCalledTimes(count);
  vi.advanceTimersByTime(1);
  expect(questions()).toBe(1 - count);
});

it('without settings it asks after 14 seconds and logs out a minute later', () => {
  start(null, null);
  vi.advanceTimersByTime(13_999);
  expect(questions()).toBe(0);
  vi.advanceTimersByTime(1);
  expect([questions(), shownSeconds()]).toEqual([1, '60']);
  vi.advanceTimersByTime(60_100);
  expect(logoutUser).toHaveBeenCalledOnce();
});

it('time in the background counts', () => {
  // Moves the clock without running a timer. The logout is checked before the question, so the
  // user isn't asked first.
  vi.setSystemTime(Date.now() + 4000);
  document.dispatchEvent(new Event('visibilitychange'));
  vi.advanceTimersByTime(100);
  expect([questions(), logoutUser.mock.calls.length]).toEqual([0, 1]);
});

it('a logout under way brings no question', () => {
  vq.lib.logoutInProgress = true;
  vi.advanceTimersByTime(5000);
  expect([questions(), logoutUser.mock.calls.length]).toEqual([0, 0]);
  // Other tests share this flag, and while it is set no deadline acts.
  vq.lib.logoutInProgress = false;
});

it('the work in another window closes the question, and counts after a stop in the background', () => {
  replace(vq, 'userDetails', { userId: 'U1' });
  const workElsewhere = () =>
    localStorage.setItem('lastActivity', `${digestOf('U1')} ${Date.now()}`);
  vi.advanceTimersByTime(1000);
  workElsewhere();
  // A browser sends this event to other windows, not to the one that writes, so the test sends it
  // itself.
  dispatchEvent(new StorageEvent('storage'));
  expect(questions()).toBe(0);
  vi.setSystemTime(Date.now() + 3900);
  workElsewhere();
  // The logout was due 4000 ms after the first work elsewhere, and 4800 have passed. The second
  // work was 900 ms ago, so the session goes on and the question is due in 100.
  vi.setSystemTime(Date.now() + 900);
  document.dispatchEvent(new Event('visibilitychange'));
  expect([questions(), logoutUser.mock.calls.length]).toEqual([0, 0]);
  vi.advanceTimersByTime(100);
  expect(questions()).toBe(1);
});
