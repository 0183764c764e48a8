/*
 * Runs the SMS facade with its handler against the browser container, which is steered through
 * localStorage entries and read back through the outbox. Incoming messages are imitated by events
 * on the document.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { readOutbox } from '../../container/browser/outbox';
import { SMS } from './sms';
import { HybridSMSHandler } from './smsHandler';

SMS.setHandler(new HybridSMSHandler());

afterEach(() => {
  localStorage.clear();
  sessionStorage.clear();
});

const arrive = (body: string) =>
  document.dispatchEvent(Object.assign(new Event('smsarrival'), { data: { body } }));

test('a message goes out with the options of the caller', async () => {
  const message = { number: '5550100', message: 'Hello', options: { replaceLineBreaks: false } };
  const sent = await new Promise((resolve, reject) => SMS.sendSMS(message, resolve, reject));
  expect(sent).toBe('OK');
  expect(readOutbox()).toEqual([{ kind: 'sms', ...message }]);
});

test('a listener hears each message once, however often it asked', async () => {
  const [first, second, failed] = [vi.fn(), vi.fn(), vi.fn()];
  for (const listener of [first, first, second]) SMS.receiveSMS(listener, failed);
  // The watch may start some time after receiveSMS returns, so pings are repeated until the last
  // listener hears one.
  await vi.waitFor(() => {
    arrive('ping');
    expect(second).toHaveBeenCalledOnce();
  });
  // The first listener may have heard earlier pings, sent before the second was registered.
  first.mockClear();
  arrive('Order 1');
  expect(first.mock.calls.map(([{ data }]) => data.body)).toEqual(['Order 1']);
  expect(failed).not.toHaveBeenCalled();
});

// On iOS the handler refuses by itself and gives no reason, hence undefined. On Android the
// refusal comes from the container's answer.
test.each([
  ['iOS', null, undefined],
  ['Android', { failure: 'refused' }, 'refused'],
])('on %s a watch that cannot start is told', async (platform, answer, error) => {
  localStorage.setItem('phone.device', JSON.stringify({ platform }));
  localStorage.setItem('phone.smsWatch', JSON.stringify(answer));
  const [success, failed] = [vi.fn(), vi.fn()];
  SMS.receiveSMS(success, failed);
  await vi.waitFor(() => expect(failed).toHaveBeenCalledExactlyOnceWith(error));
  expect(failed.mock.contexts).toEqual([SMS]);
  // The listener is registered only after a successful start, so nothing may reach it.
  arrive('Order 2');
  expect(success).not.toHaveBeenCalled();
});
