import { expect, test, vi } from 'vitest';
import { type Container, container, type Fail, type Ok } from '../../container/container';
import { fingerPrint } from './fingerPrint';
import { HybridFingerPrintHandler } from './fingerPrintHandler';

const check = { popupMessage: 'Scan', clientId: 'key', clientSecret: 'secret' };
const ready = { isAvailable: true, hasEnrolledFingerprints: true };

const answering =
  (answer: unknown) =>
  (...given: unknown[]) =>
    (given.at(-2) as Ok<unknown>)(answer);
const failing =
  (error: unknown) =>
  (...given: unknown[]) =>
    (given.at(-1) as Fail)(error);

/** What `authenticate` calls, with which value, for a phone of this kind. */
function authenticate(platform: string, phone: Partial<Container>, buttonLabel?: string | null) {
  const device = { container: '', model: '', uuid: '', version: '', manufacturer: '', platform };
  Object.defineProperty(container, 'device', { value: device, configurable: true });
  Object.assign(container, { androidFingerprint: undefined, iosFingerprint: undefined }, phone);
  fingerPrint.setHandler(new HybridFingerPrintHandler());
  const called: unknown[] = [];
  const keep = (name: string) =>
    function (this: unknown, value: unknown) {
      called.push(this === fingerPrint && name, value);
    };
  fingerPrint.authenticate({ ...check, buttonLabel }, keep('success'), keep('error'));
  return called;
}

test.each([
  ['a fingerprint', answering(ready), answering({ withFingerprint: 't' }), 'success'],
  ['the password', answering(ready), answering({ withPassword: true }), 'success'],
  ['an empty result', answering(ready), answering({}), 'error'],
  ['an error of the dialog', answering(ready), failing('cancelled'), 'error'],
  ['no sensor', answering({ ...ready, isAvailable: false }), vi.fn(), 'error'],
  ['no finger enrolled', answering({ ...ready, hasEnrolledFingerprints: false }), vi.fn(), 'error'],
  ['a failed question', failing('busy'), vi.fn(), 'error'],
])('Android: %s', (_name, isAvailable, show, callback) => {
  const called = authenticate('Android', { androidFingerprint: { isAvailable, show } });
  expect(called).toEqual([callback, expect.anything()]);
});

test.each([
  [undefined, 'verified'],
  [null, 'verified'],
  ['', 'verified with ""'],
  ['PIN', 'verified with "PIN"'],
])('iOS: the fall-back button %j', (buttonLabel, message) => {
  const iosFingerprint: Container['iosFingerprint'] = {
    isAvailable: answering('yes'),
    verify: answering('verified'),
    verifyWithFallback: (_text, button, ok) => ok(`verified with "${button}"`),
  };
  expect(authenticate('iOS', { iosFingerprint }, buttonLabel)).toEqual(['success', message]);
  iosFingerprint.isAvailable = failing({ localizedDescription: 'No sensor' });
  expect(authenticate('iOS', { iosFingerprint }, buttonLabel)).toEqual(['error', 'No sensor']);
});

test('a phone without the service calls nobody', () => {
  expect(authenticate('iOS', {})).toEqual([]);
  expect(authenticate('Android', {})).toEqual([]);
});
