import { beforeEach, expect, test, vi } from 'vitest';
import { container, type Fail, type Ok } from '../../container/container';
import { type PushArguments, pushNotification } from './pushNotification';
import { HybridPushNotificationHandler } from './pushNotificationHandler';

const asked: string[] = [];
let openNotification: Ok<object>;

beforeEach(() => {
  asked.length = 0;
  container.push = {
    requestPermission: () => void asked.push('permission'),
    getToken(ok: Ok<string>, fail: Fail) {
      asked.push('token');
      ok('tok');
      fail('no token');
    },
    onTokenRefresh() {},
    onNotificationOpen(ok) {
      asked.push('notifications');
      openNotification = ok;
    },
  };
  pushNotification.setHandler(new HybridPushNotificationHandler());
});

test('permission, token and notifications are asked for in this order', () => {
  const [tokenHandler, errorHandler] = [vi.fn(), vi.fn()];
  pushNotification.register(tokenHandler, errorHandler);
  expect(asked).toEqual(['permission', 'token', 'notifications']);
  expect(tokenHandler).toHaveBeenCalledExactlyOnceWith('tok');
  expect(errorHandler).toHaveBeenCalledExactlyOnceWith('no token');
});

test('a notification that the user opens goes to the handler given, else to the log', () => {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  const notification = { alert: 'Bid won', badge: 2 };
  const args: PushArguments = { badge: false };
  const opened = vi.fn();
  for (const given of [args, undefined]) {
    pushNotification.register(vi.fn(), vi.fn(), given, opened);
    openNotification(notification);
  }
  expect(opened.mock.calls).toEqual([[notification], [notification]]);
  expect(log).not.toHaveBeenCalled();

  for (const given of [undefined, args]) {
    pushNotification.register(vi.fn(), vi.fn(), given);
    openNotification(notification);
    expect(log.mock.calls).toEqual([['alertBid won'], ['badge2']]);
    log.mockClear();
  }
  expect(opened).toHaveBeenCalledTimes(2);
});

test('registrations without arguments share one record', () => {
  const register = vi.fn();
  pushNotification.setHandler({ register });
  pushNotification.register(vi.fn(), vi.fn());
  pushNotification.register(vi.fn(), vi.fn());
  const [first, second] = register.mock.calls.map(([record]) => record.args);
  expect(first).toMatchObject({ badge: true, sound: true, alert: true });
  expect(second).toBe(first);
});
