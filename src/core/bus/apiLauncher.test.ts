/*
 * Checks what `APILauncher` answers, logs and launches, with a mock as the launch service on the
 * shared `vq` root. Console output is silenced and counted, because faulty entries show only in
 * the log.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { vq } from '../root';
import { APILauncher, type EventEntry } from './apiLauncher';

const launch = vi.fn();
const error = vi.spyOn(console, 'error').mockImplementation(() => {});

beforeEach(() => {
  // Set again before each test, because the last one takes the service away.
  vq.launch = launch;
});

afterEach(() => {
  vi.clearAllMocks();
});

// The first three entries fail in turn on their action, on being null and on text in place of an
// object, which makes three errors. The fourth launches and has its defaults written into it. The
// lower-case type shows that case does not matter.
test('entries launch what they configure; a bad one is logged and skipped', () => {
  const params = { workspaceId: 'ORDERS_WS' };
  const entries = [
    { action: 'open' },
    null,
    { apiParams: 'ORDERS_WS' },
    { apiParams: params },
  ] as EventEntry[];
  expect(APILauncher('W1', 'widget', entries)).toBeUndefined();
  expect(launch.mock.calls).toEqual([[params]]);
  expect(error).toHaveBeenCalledTimes(3);
  expect(entries[3]).toEqual({ action: 'VARNEL_LAUNCH', fieldMap: {}, apiParams: params });
});

// In the last row the type falls back to WIDGET, so the empty list is reached: it logs an error,
// yet the answer is undefined and not false.
test.each([
  ['', 'WIDGET', false, 'Invalid parameter configId on APILauncher'],
  ['W1', 5, false, "Expected 'String' but found number"],
  ['W1', 'PAGE', false, 'unsuported value on configType PAGE'],
  ['W1', undefined, undefined, 'unsuported FW Events configured.'],
])('called with (%s, %s) it answers %s and says why', (id, type, answer, reason) => {
  expect(APILauncher(id, type as string, [])).toBe(answer);
  expect(error).toHaveBeenCalledExactlyOnceWith(expect.stringContaining(reason));
});

test('without a launch service nothing happens', () => {
  const info = vi.spyOn(console, 'info').mockImplementation(() => {});
  vq.launch = undefined;
  APILauncher('W1', 'WIDGET', [{ apiParams: {} }]);
  expect(info).toHaveBeenCalledOnce();
});
