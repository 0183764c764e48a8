/*
 * Checks how a session ends: by a logout, after a failed sign of life and with the page, and when
 * the question about an idle session comes up. Answers are prepared for the login servlet and the
 * controller; the tests then look at dialogs, requests, storage and calls of page. Preferences,
 * page and the session manager are shared between the tests, so what a test changes there is put
 * back afterwards.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { commands, userEvent } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { page } from '#core/server/page';
import { VRB } from '#core/texts/resourceBundle';
import { deleteCookies } from '#kit/document/session/stateCookies';
import { sessionManager } from '#kit/session/sessionTimer';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import { usePlainDialogs } from '#test/forms/plainDialogs';
import { logoutSuccess, sendActiveToken } from './logout';
import { watchSession } from './watchSession';

const dialogs = () => [...document.querySelectorAll('.vq-dialog')];
const titles = () => dialogs().map((dialog) => dialog.querySelector('h2')?.textContent);
const openDialog = () => vi.waitFor(() => expect(dialogs()).toHaveLength(1));
const press = () => userEvent.click(dialogs()[0]?.querySelector('button') as HTMLElement);
/**
 * The body is read as a form, so a logout appears as ['POST', 'logout'].
 */
const logouts = async () =>
  (await commands.requestsSeen('/LoginServlet')).map(({ method, body }) => [
    method,
    new URLSearchParams(body).get('transactionCode'),
  ]);

beforeEach(() => {
  usePlainDialogs();
  vi.spyOn(LOGGER, 'info').mockReturnValue();
  document.body.innerHTML = '<div id="FOOTER_DIV"></div>';
  VRB.addBundle(VRB.getFWBundleKey(), {
    LBL_EXIT_SUCCESS: 'Out',
    LBL_EXIT_FAILURE: 'Not out',
    LBL_MESSAGE: 'Still there?',
    SYSERROR: 'No answer',
  });
  workspaceMetadata.setContextRoot('/fulfilment/');
  workspaceMetadata.setControllerUrl('/fulfilment/controller');
  preferences.setloginServletPath('LoginServlet');
  // These are traces of the user's work, which must go only when the session has ended.
  localStorage.setItem('stateData', '{}');
  sessionStorage.setItem('zav_orderListing_pageNo', '4');
});

afterEach(() => {
  // With Y left in place, a later pagehide would send a logout.
  systemPreferences.setInvalidateSessionOnBrowserClose('N');
  page.isGoingOn = false;
  vi.restoreAllMocks();
  vi.useRealTimers();
});

it.each([
  [{ body: '{"logout":"success"}' }, 'Out'],
  [{ body: '{"logout":"session_timedout"}' }, 'Out'],
  [{ body: '{"logout":"refused"}' }, 'Not out'],
  [{ body: '{"TRANSACTION_ERROR":"No"}' }, 'Not out'],
  [{ status: 500 }, 'Not out'],
])('after %o it says "%s"', async (answer, title) => {
  // Keeps the browser on the test page, which a real replace would leave.
  const open = vi.spyOn(page, 'replace').mockReturnValue();
  await commands.answerRequests('/LoginServlet', answer);
  logoutSuccess();
  await openDialog();
  expect(titles()).toEqual([title]);
  await press();
  const isOut = title === 'Out';
  // For the answer 'refused', isOut is false: no page is opened, stateData and the page number
  // stay, and only the dialog closes.
  expect(open.mock.calls).toEqual(isOut ? [['index.html']] : []);
  expect([dialogs().length, 'stateData' in localStorage]).toEqual([0, !isOut]);
  expect('zav_orderListing_pageNo' in sessionStorage).toBe(!isOut);
});

it('a session that cannot be kept alive ends without a question', async () => {
  const log = vi.spyOn(LOGGER, 'error').mockReturnValue();
  // With status 500 the server has answered but not kept the session alive, so a logout follows.
  // The dropped connection in the next test leads to a log entry only.
  await commands.answerRequests('/controller', { status: 500 });
  await commands.answerRequests('/LoginServlet', { body: '{"logout":"refused"}' });
  sendActiveToken();
  await openDialog();
  expect(titles()).toEqual(['Not out']);
  expect(log).toHaveBeenCalledWith('No answer');
  expect(await logouts()).toEqual([['POST', 'logout']]);
  await press();
});

it('a lost connection does not end the session of a user who wants to stay', async () => {
  const log = vi.spyOn(LOGGER, 'error').mockReturnValue();
  const logOut = vi.spyOn(sessionManager, 'setLoggingOut');
  await commands.answerRequests('/controller', { drop: true });
  sendActiveToken();
  await vi.waitFor(() => expect(log).toHaveBeenCalledWith('No answer'));
  expect(logOut).not.toHaveBeenCalled();
});

it('deletes the state of screens and no other cookie', () => {
  // The second cookie has ys- in its value only, so deletion must go by the name.
  for (const cookie of ['ys-list=1', 'plain=ys-2']) {
    // biome-ignore lint/suspicious/noDocumentCookie: as the screens write them
    document.cookie = cookie;
  }
  deleteCookies();
  expect(document.cookie).toContain('plain=ys-2');
  expect(document.cookie).not.toContain('ys-list');
});

it('ends the session with the page when the installation wants that', async () => {
  await commands.answerRequests('/LoginServlet', { body: '{"logout":"success"}' });
  const send = vi.spyOn(window, 'fetch');
  const close = () => window.dispatchEvent(new PageTransitionEvent('pagehide'));
  close();
  expect(send).not.toHaveBeenCalled();
  systemPreferences.setInvalidateSessionOnBrowserClose('Y');
  close();
  await vi.waitFor(async () => expect(await logouts()).toEqual([['POST', 'logout']]));

  // With the answer 204, the browser stays on its page.
  await commands.answerRequests('/next', { status: 204 });
  page.open('/next');
  close();
  // Still one call: leaving by page.open is a change of page, not the end of the session.
  expect(send).toHaveBeenCalledOnce();
  // A new hash keeps the document, so the next pagehide counts as closing again.
  page.open('#WORKSPACE_ID=ORDERS_WS');
  close();
  expect(send).toHaveBeenCalledTimes(2);
  expect(dialogs()).toEqual([]);
});

it('every sign of life puts the question off', async () => {
  vi.useFakeTimers();
  // With this value the question is due after 1000 ms of the fake clock without a sign of life.
  systemPreferences.setIdleSessionTimeoutInSeconds('1000');
  // The spy must stand before watchSession runs, or the cleanup would miss its listeners.
  const listen = vi.spyOn(document, 'addEventListener');
  watchSession();
  const listeners = [...listen.mock.calls];
  // Other tests use the page later, and would get the question too.
  onTestFinished(() => {
    for (const listener of listeners) document.removeEventListener(...listener);
    for (const isUnderWay of [true, false]) sessionManager.setLoggingOut(isUnderWay);
  });
  // The events start at the body and must bubble to reach the listeners on the document.
  const others = ['ajaxStart', 'ajaxComplete', 'keydown', 'click'].map(
    (type) => new Event(type, { bubbles: true }),
  );
  for (const sign of [new TouchEvent('touchstart', { bubbles: true }), ...others]) {
    // Each wait ends 1 ms before the limit. The five add up to 4995 ms, so without restarts the
    // question would come during the second.
    vi.advanceTimersByTime(999);
    document.body.dispatchEvent(sign);
  }
  expect(titles()).toEqual([]);
  vi.advanceTimersByTime(1000);
  expect(titles()).toEqual(['Still there?']);
});
