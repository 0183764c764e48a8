import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { systemPreferences } from '#metadata/preferences/preferences';
import './openNewWindow';

const { origin } = location;
const cancel = vi.fn();

beforeEach(() => {
  cancel.mockClear();
  vi.spyOn(systemPreferences, 'getCSRFUniqueId').mockReturnValue('T 1');
  Object.assign(vq, { sessionTimeout: { cancel }, startTimer: vi.fn() });
});

afterEach(() => {
  for (const opened of vq.openWindows.splice(0)) opened.close();
  vi.restoreAllMocks();
});

test.each([
  ['/fulfilment/a?b=1', '/fulfilment/a?b=1&_asywnmb=T%201'],
  ['/fulfilment/a#top', '/fulfilment/a?_asywnmb=T%201#top'],
])('the page %s gets the token and keeps its opener', (address, expected) => {
  const focus = vi.fn();
  const open = vi.spyOn(window, 'open').mockReturnValue({ close() {}, focus } as never);
  vq.openNewWindow?.(address, 'helpwin', '');
  expect(focus).toHaveBeenCalledOnce();
  expect(open.mock.calls).toEqual([[origin + expected, 'helpwin', 'resizable=1;']]);
  expect(vq.openWindows).toHaveLength(1);
  expect([cancel, vq.startTimer].map((step) => vi.mocked(step)?.mock.calls.length)).toEqual([1, 1]);
});

test('a foreign page gets neither the token nor its opener, and code is no address', () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  const error = vi.spyOn(LOGGER, 'error').mockImplementation(() => {});
  vq.openNewWindow?.('https://example.org/a', 'print', 'width=300');
  vq.openNewWindow?.('javascript:hit()', 'print');
  expect(open.mock.calls).toEqual([['https://example.org/a', '_blank', 'noopener,width=300']]);
  expect([error.mock.calls.length, vq.openWindows]).toEqual([1, []]);
});

test('a picture is printed once it has loaded, also in a window that stands there already', async () => {
  const printed: string[] = [];
  Object.assign(window, { printed });
  const body = '<script>print = () => opener.printed.push(document.readyState)</script>';
  await commands.answerRequests('/picture', { body, contentType: 'text/html' });
  for (const states of [['complete'], ['complete', 'complete']]) {
    vq.openNewWindow?.('/picture', 'PRINT_IMAGE');
    await expect.poll(() => printed).toEqual(states);
  }
});

test('a file on its way keeps its window, and the next one gets another', async () => {
  const arrived: string[] = [];
  Object.assign(window, { arrived });
  const body = '<script>opener.arrived.push(location.pathname)</script>';
  const page = { body, contentType: 'text/html' };
  await commands.answerRequests('/slow', { ...page, held: true });
  await commands.answerRequests('/quick', page);
  vq.openNewWindow?.('/slow', 'helpwin');
  vq.openNewWindow?.('/quick', 'helpwin');
  await expect.poll(() => arrived).toEqual(['/quick']);
  await commands.releaseAnswers('/slow');
  await expect.poll(() => arrived).toEqual(['/quick', '/slow']);

  const [first] = vq.openWindows;
  await expect.poll(() => first?.document.readyState).toBe('complete');
  vq.openNewWindow?.('/quick', 'helpwin');
  expect(vq.openWindows.at(-1)).toBe(first);
});
