/*
 * Gives the logout check four server answers and compares which stored keys remain, whether the
 * page is left and whether an error dialog appears. The keys are filled again before each case, so
 * a missing key was removed by the call under test. Mocks replace navigation and dialogs and only
 * record their calls.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from '#core/server/page';
import { container } from '../container/container';
import { validateLogoutResponse } from './logout';

/** The last ones belong to a link and to a notification's action that the user has put off. */
const ofUser = ['stateData', 'IWS', 'incId', 'actionToBePerformed', 'actionResult'];

const confirm = vi.fn();
const open = vi.spyOn(page, 'replace').mockReturnValue();

beforeEach(() => {
  vi.clearAllMocks();
  container.dialogs = { confirm, prompt: vi.fn() };
  for (const key of ofUser) localStorage.setItem(key, 'x');
});

test.each([
  { answer: '[{"STATUS":"SUCCESS"}]', forgets: true, leaves: true },
  { answer: '[{"STATUS":"FAILURE"}]', forgets: true, leaves: false },
  { answer: '<html>Sign on</html>', forgets: false, leaves: false },
  { answer: '', forgets: false, leaves: false },
])('after $answer the user knows whether the session is over', ({ answer, forgets, leaves }) => {
  validateLogoutResponse(answer);
  // FAILURE empties the list as well, since the session data goes as soon as the answer contains
  // STATUS.
  expect(ofUser.filter((key) => key in localStorage)).toEqual(forgets ? [] : ofUser);
  expect(open.mock.calls).toEqual(leaves ? [['index.html']] : []);
  expect(confirm.mock.calls.map(([message]) => message)).toEqual(leaves ? [] : ['Logout Error']);
});
