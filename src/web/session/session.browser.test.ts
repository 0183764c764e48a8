/*
 * Checks the load mask, the logout and the script helpers in a real browser. Importing the modules
 * puts their functions on `vq` or in its namespaces, and the tests call them there as scripts
 * would. Server answers are set per address, and some are held back so that two requests overlap.
 * The mask's count and timer outlive a test, so each test has to end all its waits, which the last
 * hook checks.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { commands, page as tester, userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { ajax } from '#core/server/ajax';
import { page } from '#core/server/page';
import { VRB } from '#core/texts/resourceBundle';
import { ns } from '#core/values/namespace';
import { pressByKey } from '#kit/document/gestures/pressByKey';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';
import { holdTimers, watchRequests } from '#test/waiting';
import { getLogoutPiggybackFlag, setLogoutPiggybackFlag } from '#workspace/utilities/session';
import '#kit/session/requestHooks';
import '../windows/dialog/dialog';
import './loadMask';
import './logout';
import './scriptHelpers';

const isCovered = () => document.querySelector('.page-mask') !== null;
const { LoadMask } = vq as Required<typeof vq>;
const press = (name: string) => userEvent.click(tester.getByRole('button', { name }));
const opened = vi.fn();

beforeEach(() => {
  vi.spyOn(LOGGER, 'info').mockReturnValue();
  // With this mock the page stays open, as when a browser refuses to close it. The next mock
  // records where the page would go, since really leaving would end the tests.
  vi.spyOn(window, 'close').mockReturnValue();
  vi.spyOn(page, 'replace').mockImplementation(opened);
  opened.mockClear();
  VRB.addBundle(VRB.getFWBundleKey(), {
    MSG_SIGNOF_CONF: 'Sign off?',
    LOGOUT_SUCCESS_MESSAGE: 'Out',
    LOGOUT_FAILURE_MESSAGE: 'Still in',
  });
  workspaceMetadata.setContextRoot('/fulfilment/');
  workspaceMetadata.setControllerUrl('/controller');
  preferences.setloginServletPath('LoginServlet');
});

afterEach(() => {
  expect(isCovered()).toBe(false);
  // A successful logout leaves the flag off, which would reach the next test.
  setLogoutPiggybackFlag(true);
  vi.restoreAllMocks();
});

it('the mask stays while any request runs, and five seconds after the last has begun at most', () => {
  holdTimers();
  LoadMask.show();
  LoadMask.hide();
  expect(isCovered()).toBe(false);
  vi.advanceTimersByTime(4900);
  // This wait starts at 4900 ms and may last until 9900. At 5100 the mask must still be there,
  // which shows that the first request's timer was cleared when it ended.
  LoadMask.show();
  vi.advanceTimersByTime(200);
  expect(isCovered()).toBe(true);
  LoadMask.show();
  // The end of one request lowers the count from 2 to 1 but leaves the timer alone. It was
  // restarted at 5100 ms, so the mask goes at 10100.
  LoadMask.hide();
  vi.advanceTimersByTime(4900);
  expect(isCovered()).toBe(true);
  vi.advanceTimersByTime(100);
  expect(isCovered()).toBe(false);
  // These calls come too late, and must not end the next request's wait.
  for (const _ of [1, 2]) LoadMask.hide();
  // Each late call brings the count to -1, and uncovering sets it back to 0. Otherwise this
  // request would only raise it to -1, and no mask would appear.
  LoadMask.show();
  expect(isCovered()).toBe(true);
  LoadMask.hide();
});

it('a request that outlasts the mask leaves that of the next one alone', () => {
  holdTimers();
  const [slow, next] = [{}, {}];
  VQLOADMASKMANAGER.initiateLoadMask(slow);
  vi.advanceTimersByTime(5000);
  expect(isCovered()).toBe(false);
  VQLOADMASKMANAGER.initiateLoadMask(next);
  // The mask went after 5000 ms and a new round began, so the end of `slow` belongs to an old
  // round and must not lower the count for `next`.
  VQLOADMASKMANAGER.hideLoadMask(slow);
  expect(isCovered()).toBe(true);
  VQLOADMASKMANAGER.hideLoadMask(next);
});

it('a window that opens during a request is covered by the next one', () => {
  LoadMask.show();
  // This name hides the global one within the test, so the `close` below is the dialog's and not
  // the mocked one.
  const window = new vq.Dialog({ title: 'Form', message: '', dialogType: 'MESSAGE' });
  window.show();
  // The browser passes over inert elements here, so this tells whether the mask would really catch
  // a click.
  const uppermost = () => document.elementFromPoint(innerWidth / 2, innerHeight / 2)?.className;
  expect(uppermost()).not.toBe('page-mask');
  LoadMask.show();
  expect(uppermost()).toBe('page-mask');
  // Both requests have to end, as one call would leave the count at 1.
  for (const _ of [1, 2]) LoadMask.hide();
  window.close();
});

it.each(['button', 'a'])(
  'one answer leaves the mask to the other request, and no key presses the <%s> below it',
  async (tag) => {
    const { untilAnswered } = watchRequests();
    const send = vi.fn();
    const button = document.createElement(tag);
    button.addEventListener('click', send);
    // A link without an address can't take the focus by itself.
    button.tabIndex = 0;
    pressByKey({ own: onTestFinished }, document.body, 'a');
    document.body.append(button);
    await commands.answerRequests('/slow', { body: '{}', held: true });
    await commands.answerRequests('/quick', { body: '{}' });
    const quick = () =>
      new Promise((success) => {
        ajax({ url: '/quick', params: {}, success });
      });
    ajax({ url: '/slow', params: {} });
    await quick();
    expect(isCovered()).toBe(true);
    button.focus();
    // A click made by a key has the detail 0 and would get past the mask, which only blocks the
    // pointer.
    await userEvent.keyboard('{Enter}');
    expect(send).not.toHaveBeenCalled();
    await commands.releaseAnswers('/slow');
    await untilAnswered();
    expect(isCovered()).toBe(false);
    // Another key between the two shows that the second press is meant.
    await userEvent.keyboard('{Shift}{Enter}');
    // One call in all also shows that the dropped press isn't made up for once the mask has gone.
    expect(send).toHaveBeenCalledOnce();
    button.remove();
  },
);

it.each([
  ['success', 'SUCCESS_LOGGEDOUT_WINDOW_ID'],
  ['session_timedout', ''],
])('after the answer "%s" the user is out, and the page goes', async (logout, id) => {
  await commands.answerRequests('/LoginServlet', { body: JSON.stringify({ logout }) });
  // Cookies are chosen by their name: the first one goes, while the second has `ys-` only in its
  // value and stays.
  for (const cookie of ['ys-grid1=7', 'kept=ys-7']) {
    // biome-ignore lint/suspicious/noDocumentCookie: as older screens write them
    document.cookie = cookie;
  }
  localStorage.setItem('stateData', '{}');
  vq.logoutUser?.();
  await expect.element(tester.getByText('Sign off?')).toBeVisible();
  await userEvent.click(document.querySelector('#USERDEF_YES') as Element);
  await expect.element(tester.getByText('Out')).toBeVisible();
  expect(document.querySelector('.web-dialog')?.id).toBe(id);
  expect(document.cookie).toContain('kept=ys-7');
  expect(document.cookie).not.toContain('grid1');
  expect([localStorage.getItem('stateData'), getLogoutPiggybackFlag()]).toEqual([null, false]);
  // Nothing behind the message can be used any more.
  await userEvent.keyboard('{Escape}');
  await press('OK');
  expect(window.close).toHaveBeenCalledOnce();
  // The browser has refused to close the page.
  expect(opened.mock.calls).toEqual([['index.html']]);
  expect(await commands.requestsSeen('/LoginServlet')).toHaveLength(1);
  // In use the page would be gone by now. Here the message would stay and give the next test a
  // second OK button.
  document.querySelector('.web-dialog')?.remove();
});

// A refusal, a text that isn't JSON and a server error all have to end in the same way.
it.each([{ body: '{"logout":"no"}' }, { body: 'none' }, { status: 500 }])(
  'after %o the user goes on working',
  async (answer) => {
    await commands.answerRequests('/LoginServlet', answer);
    vq.logoutSuccess?.();
    await expect.element(tester.getByText('Still in')).toBeVisible();
    await press('OK');
    expect(document.querySelector('.web-dialog')).toBeNull();
    expect([opened.mock.calls, getLogoutPiggybackFlag()]).toEqual([[], true]);
  },
);

it('whoever says no stays, and no request goes out', async () => {
  await commands.answerRequests('/LoginServlet', { body: '{"logout":"success"}' });
  vq.logoutUser?.();
  await press('No');
  expect(document.querySelector('.web-dialog')).toBeNull();
  expect(await commands.requestsSeen('/LoginServlet')).toEqual([]);
});

// Day comes first although the user's format is month first, so 05/03/2020 is 5 March. A day that
// doesn't exist gives an invalid date instead of running on into March, and so does a short year.
// Empty text comes back as it is.
it.each([
  ['31/02/2020', 'Invalid Date'],
  ['1/1/20', 'Invalid Date'],
  ['05/03/2020', 'Thu Mar 05 2020'],
  ['', ''],
])('scripts read the date "%s" as %s', (text, expected) => {
  preferences.setDateFormat('m/d/Y');
  const { util } = ns('vq.form') as { util: { convertStringToDateObject(text: string): unknown } };
  const date = util.convertStringToDateObject(text);
  expect(date instanceof Date ? date.toDateString() : date).toBe(expected);
});
