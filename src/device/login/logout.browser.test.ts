import { beforeEach, expect, test, vi } from 'vitest';
import { page } from '#core/server/page';
import { container } from '../container/container';
import { validateLogoutResponse } from './logout';

const confirm = vi.fn();
const open = vi.spyOn(page, 'replace').mockReturnValue();

beforeEach(() => {
  vi.clearAllMocks();
  container.dialogs = { confirm, prompt: vi.fn() };
  localStorage.setItem('stateData', 'x');
});

test.each([
  { answer: '[{"STATUS":"SUCCESS"}]', forgets: true, leaves: true },
  { answer: '[{"STATUS":"FAILURE"}]', forgets: true, leaves: false },
  { answer: '<html>Sign on</html>', forgets: false, leaves: false },
  { answer: '', forgets: false, leaves: false },
])('after $answer the user knows whether the session is over', ({ answer, forgets, leaves }) => {
  validateLogoutResponse(answer);
  expect(localStorage.getItem('stateData')).toBe(forgets ? null : 'x');
  expect(open.mock.calls).toEqual(leaves ? [['index.html']] : []);
  expect(confirm.mock.calls.map(([message]) => message)).toEqual(leaves ? [] : ['Logout Error']);
});
