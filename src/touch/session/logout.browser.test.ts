/*
 * Runs the touch logout in a browser while the answers of the login servlet are scripted and
 * `page.replace` is a spy, so leaving can be seen without leaving the test page. Each test starts
 * with two stored keys, a hybrid app and a server that agrees. It then calls `utility` or `vq` and
 * compares what is still stored, which page was opened and what was sent. The page opens by a
 * timer, so that part is polled.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { commands, userEvent } from 'vitest/browser';
import { needs } from '#core/needs';
import { vq } from '#core/root';
import { page } from '#core/server/page';
import { VRB } from '#core/texts/resourceBundle';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import { usePlainDialogs } from '#test/forms/plainDialogs';
import '#workspace/utilities/utilities';
import { utility } from '../page/utility';
import './logout';

const dialog = () => document.querySelector('dialog');
const press = (label: string) =>
  userEvent.click(
    [...(dialog()?.querySelectorAll('button') ?? [])].find(
      ({ textContent }) => textContent === label,
    ) as Element,
  );
const open = vi.fn();
const setHash = vi.fn();
/**
 * `leave` opens the page only after `timeToClose`, so this has to poll. It expects the hybrid
 * page, because `beforeEach` sets hybrid to 'true'.
 */
const untilOut = () => expect.poll(() => open.mock.calls).toEqual([['index.html']]);
const stored = () => ['stateData', 'response'].filter((key) => key in localStorage);

beforeEach(async () => {
  open.mockClear();
  usePlainDialogs();
  vi.spyOn(page, 'replace').mockImplementation(open);
  VRB.addBundle('common', { LBL_ERROR: 'Error' });
  VRB.addBundle(VRB.getFWBundleKey(), {
    LBL_EXIT_FAILURE: 'Still in',
    LOGOUT_CONFIRM_MESSAGE: 'Log out?',
    LBL_SIGNOUT_CONFIRM: 'Sure?',
  });
  workspaceMetadata.setContextRoot('/fulfilment/');
  preferences.setloginServletPath('LoginServlet');
  systemPreferences.setHybrid('true');
  Object.assign(localStorage, { stateData: '{}', response: 'secret' });
  await commands.answerRequests('/LoginServlet', { body: '{"logout":"success"}' });
});

afterEach(() => {
  vi.restoreAllMocks();
  dialog()?.remove();
});

// 'later' has no entry in `landingPages`, so the stored data go but no page opens. With 'false'
// the context root '/fulfilment/' is joined with 'm_index.jsp'.
it.each([
  ['true', ['index.html']],
  ['false', ['/fulfilment/m_index.jsp']],
  ['later', []],
])('with the setting %s for hybrid apps it leads to %j', async (isHybrid, pages) => {
  systemPreferences.setHybrid(isHybrid);
  utility.logoutUser();
  await expect.poll(stored).toEqual([]);
  await expect.poll(() => open.mock.calls.flat()).toEqual(pages);
  const [request] = await commands.requestsSeen('/LoginServlet');
  expect(request?.body).toContain('transactionCode=logout');
});

it('without a network the app ends at once', async () => {
  vi.spyOn(needs, 'networkState', 'get').mockReturnValue('INACTIVE');
  utility.logoutUser();
  // No polling here: `leaveAnyway` forgets the session before `logoutUser` returns, and only the
  // page waits for the timer.
  expect(stored()).toEqual([]);
  await untilOut();
  expect(await commands.requestsSeen('/LoginServlet')).toEqual([]);
});

it.each([{ body: '{"logout":"failed"}' }, { status: 500 }])(
  'after %o the user learns of it before the app ends',
  async (answer) => {
    await commands.answerRequests('/LoginServlet', answer);
    utility.logoutUser();
    await expect.poll(() => dialog()?.textContent).toContain('Still in');
    // Both keys stay and nothing opens until the user confirms, because `leaveAnyway` runs as the
    // callback of the dialog.
    expect([stored().length, open.mock.calls.length]).toEqual([2, 0]);
    await press('OK');
    expect(stored()).toEqual([]);
    await untilOut();
  },
);

it('asks first, and forgets the state of the screens before the request', async () => {
  vq.logoutUser?.();
  expect(dialog()?.textContent).toContain('Log out?');
  await press('Cancel');
  expect([dialog(), stored().length]).toEqual([null, 2]);
  const storedAtLogout: string[][] = [];
  // Taken before the spy replaces it, so that the logout still runs. The spy is reached because
  // the prompt reads `utility.logoutUser` only when OK is pressed.
  const { logoutUser } = utility;
  vi.spyOn(utility, 'logoutUser').mockImplementation(() => {
    storedAtLogout.push(stored());
    logoutUser();
  });
  vq.logoutUser?.();
  await press('OK');
  await untilOut();
  expect(storedAtLogout).toEqual([['response']]);
});

it('whoever stays goes back to the first workspace, where the app navigates', async () => {
  vq.HashManager = { setHash, getHashData: () => ({}) } as never;
  vi.spyOn(workspaceMetadata, 'getWorkspaces').mockReturnValue([
    { WORKSPACE_ID: 'FIRST' },
  ] as never);
  // False comes first: the calls of `setHash` add up over both rounds, so the reverse order would
  // find the earlier call.
  for (const isEnabled of [false, true]) {
    systemPreferences.setNavigationEnabled(isEnabled);
    utility.promptUserLogOut();
    await press('Cancel');
    expect(setHash.mock.calls.flat()).toEqual(isEnabled ? [{ WORKSPACE_ID: 'FIRST' }] : []);
  }
});

it('whoever agrees to leave is asked once, and leaves by the operation that scripts may replace', async () => {
  const logoutUser = vi.spyOn(vq.jsutil, 'logoutUser');
  utility.promptUserLogOut();
  await press('OK');
  expect(logoutUser).toHaveBeenCalledOnce();
  expect(dialog()).toBeNull();
  await untilOut();
  // `hasAgreed` holds only during the agreed call, so the same operation asks again afterwards.
  vq.jsutil.logoutUser();
  expect(dialog()?.textContent).toContain('Log out?');
});
