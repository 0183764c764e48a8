/*
 * Plays through the ways in which a session ends or goes on: a logout by the user, one that the
 * server turns down, and the closing of the page. The server's answers are prepared, and the calls
 * that would close or replace the page are mocked, because they would take the page of the tests
 * away. A logout changes flags and timers that outlive it, so the teardown puts them back.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands, page as tester, userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { page } from '#core/server/page';
import { VRB } from '#core/texts/resourceBundle';
import { sessionManager } from '#kit/session/sessionTimer';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';
import { getLogoutPiggybackFlag, setLogoutPiggybackFlag } from '#workspace/utilities/session';
import { stateStore } from '../toolkit/state/stateStore';
import { pageWindows } from '../toolkit/windows/windowGroup';
import '../windows/dialog';
import './closeEvent';

const openId = () => pageWindows.getActive()?.id;
const press = (name: string) => userEvent.click(tester.getByRole('button', { name }));
const opened = vi.fn();

beforeEach(() => {
  vi.spyOn(LOGGER, 'info').mockReturnValue();
  vi.spyOn(window, 'close').mockReturnValue();
  vi.spyOn(page, 'replace').mockImplementation(opened);
  // The mock is shared by the tests, so calls from the one before must go.
  opened.mockClear();
  VRB.addBundle(VRB.getFWBundleKey(), {
    LOGOUT_SUCCESS_MESSAGE: 'Out',
    LOGOUT_FAILURE_MESSAGE: 'Still in',
    SYSERROR: 'No answer',
  });
  workspaceMetadata.setContextRoot('/fulfilment/');
  workspaceMetadata.setControllerUrl('/controller');
  preferences.setloginServletPath('LoginServlet');
  globalThis.appRefresh = undefined;
});

afterEach(() => {
  for (const window of pageWindows.windows) window.close();
  // A successful logout leaves both flags as they are during it, which would keep warnings and
  // alerts from later tests.
  sessionManager.setLoggingOut(false);
  sessionManager.timeoutHandler.cancel();
  setLogoutPiggybackFlag(true);
  stateStore.keys().forEach(stateStore.clear);
  vi.restoreAllMocks();
});

// Both answers end the session, but only 'success' sets appRefresh.
test.each([
  [{ body: '{"logout":"success"}' }, 'SUCCESS_LOGGEDOUT_WINDOW_ID', true],
  [{ body: '{"logout":"session_timedout"}' }, expect.any(String), undefined],
])('after %o the user is out, and the page closes', async (answer, id, appRefresh) => {
  await commands.answerRequests('/LoginServlet', answer);
  stateStore.set('a_GV', 1);
  const report = { close: vi.fn() } as unknown as Window;
  vq.openWindows.push(report);
  vq.logoutSuccess?.();
  await expect.element(tester.getByText('Out')).toBeVisible();
  expect([openId(), globalThis.appRefresh, stateStore.keys()]).toEqual([id, appRefresh, []]);
  // Still false, since the user is out: no alerts may be requested any more.
  expect(getLogoutPiggybackFlag()).toBe(false);
  await press('OK');
  expect(report.close).toHaveBeenCalledOnce();
  expect(window.close).toHaveBeenCalledOnce();
  // The browser has not allowed the page to be closed.
  expect(opened.mock.calls).toEqual([['index.html']]);
});

test.each([{ body: '{"logout":"no"}' }, { status: 500 }])(
  'after %o the user goes on working',
  async (answer) => {
    await commands.answerRequests('/LoginServlet', answer);
    vq.logoutSuccess?.();
    await expect.element(tester.getByText('Still in')).toBeVisible();
    // The failure has to undo the logout: alerts may be requested again, and the idle time runs
    // anew.
    expect([getLogoutPiggybackFlag(), sessionManager.timeoutHandler.isRunning]).toEqual([
      true,
      true,
    ]);
    await press('OK');
    expect([pageWindows.windows, opened.mock.calls]).toEqual([[], []]);
  },
);

test('a session that cannot be kept alive goes on', async () => {
  await commands.answerRequests('/controller', { status: 500 });
  vq.sendActiveToken?.();
  await expect.element(tester.getByText('No answer')).toBeVisible();
  await press('OK');
  expect(pageWindows.windows).toEqual([]);
});

test('a change of currency forgets the state of grids alone', () => {
  for (const key of ['a_GV', 'OPEN_WIN']) stateStore.set(key, 1);
  vq.deleteEquivalentCCYCookies();
  expect(stateStore.keys()).toEqual(['OPEN_WIN']);
});

// Positions between -80 and 0, both excluded, count as the title bar. A pageY of 0 falls through
// to clientY, so the second case is judged by -79, while -80 lies just outside. F4 needs Alt.
test.each([
  [{ pageY: -1 }, 1],
  [{ pageY: 0, clientY: -79 }, 1],
  [{ keyCode: 115, altKey: true }, 1],
  [{ pageY: -80 }, 0],
  [{ keyCode: 115, altKey: false }, 0],
])('closing the page by %o logs out %i times', async (event, times) => {
  await commands.answerRequests('/LoginServlet', { body: '{"logout":"success"}' });
  localStorage.setItem('response', 'of the sign-on');
  vq.handleCloseEvent(event);
  await vi.waitFor(() => expect(opened).toHaveBeenCalledTimes(times));
  expect(localStorage.getItem('response') === null).toBe(times === 1);
  expect(await commands.requestsSeen('/LoginServlet')).toHaveLength(times);
});

test('a page that is left notes the window that was open', () => {
  const dialog = new vq.Dialog({ id: 'AUDIT_LIST_VIEW_WINDOW' } as never);
  dialog.show();
  // An empty event has position 0 and no key, so it counts as leaving the page and not as closing
  // the browser.
  vq.handleCloseEvent({});
  expect(stateStore.get('OPEN_WIN')).toBe('AUDIT_LIST_VIEW_WINDOW');
  dialog.close();
  // With the dialog gone, the stored id must be cleared, or the window would open again at the
  // next start.
  vq.handleCloseEvent({});
  expect(stateStore.keys()).toEqual([]);
});
