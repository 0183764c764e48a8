import { beforeEach, expect, test, vi } from 'vitest';
import { vq } from '#core/root';
import { container, type Hybrid } from '../../container/container';
import { pushActions } from '../../demonstration/pushActions';
import { registerPushActions } from './registerPushActions';

const setPushAction = vi.fn();
const on = vi.fn<(name: string, run: () => void) => void>();

beforeEach(() => {
  setPushAction.mockClear();
  on.mockClear();
  const pushInit = () => ({ on, actionPerformAfterLogin() {} });
  container.hybrid = { pushInit, setPushAction } as unknown as Hybrid;
});

const iosButton = (title: string, callback: string) => ({
  title,
  callback,
  foreground: true,
  destructive: false,
});

test('the sample actions get their buttons, and a tap runs what they name', () => {
  registerPushActions(pushActions);
  expect(setPushAction).toHaveBeenCalledExactlyOnceWith({
    android: {
      123: [
        { icon: 'accept', title: 'Accept1', callback: 'accept' },
        { icon: 'reject', title: 'Reject1', callback: 'reject' },
      ],
    },
    ios: {
      categories: {
        123: { yes: iosButton('Accept1', 'accept'), no: iosButton('Reject1', 'reject') },
      },
    },
  });
  const [[name, run] = [], ...others] = on.mock.calls;
  expect([name, ...others.map(([other]) => other)]).toEqual(['accept', 'reject']);
  vq.launch = vi.fn();
  run?.();
  expect(vq.launch).toHaveBeenCalledExactlyOnceWith({ workspaceId: 'PAYMENT_WS' });
});

test('iOS takes three buttons; a button without a name or a callback runs nothing', () => {
  const action = { icon: 'i', title: 'T' };
  const callback = () => {};
  registerPushActions({
    many: [action, { ...action, callback }, { ...action, callbackName: 'later' }, action],
    none: [],
  });
  expect(setPushAction).toHaveBeenCalledExactlyOnceWith({
    android: {
      many: ['', '', 'later', ''].map((name) => ({ ...action, callback: name })),
      none: [],
    },
    ios: {
      categories: {
        many: { yes: iosButton('T', ''), no: iosButton('T', ''), maybe: iosButton('T', 'later') },
        none: {},
      },
    },
  });
  expect(on).not.toHaveBeenCalled();
});

test('each call renews the push object, also one without actions', () => {
  registerPushActions();
  const first = vq.push;
  registerPushActions({});
  expect(vq.push).toHaveProperty('on');
  expect(vq.push).not.toBe(first);
  expect(setPushAction).not.toHaveBeenCalled();
});
