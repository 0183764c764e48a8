import { expect, test } from 'vitest';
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

/** Returns which callback `authenticate` calls on this kind of phone, and with which value. */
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

const noDialog = () => {
  throw new Error('There is nothing to check.');
};

test.each([
  [
    'a fingerprint',
    ready,
    answering({ withFingerprint: 't' }),
    'success',
    { withFingerprint: 't' },
  ],
  ['the password', ready, answering({ withPassword: true }), 'success', { withPassword: true }],
  ['an empty result', ready, answering({}), 'error', {}],
  ['no result', ready, answering(undefined), 'error', undefined],
  ['an error of the dialog', ready, failing('cancelled'), 'error', 'cancelled'],
  [
    'no sensor',
    { ...ready, isAvailable: false },
    noDialog,
    'error',
    'fingerprint Functionailty not available on the device',
  ],
  [
    'no finger enrolled',
    { ...ready, hasEnrolledFingerprints: false },
    noDialog,
    'error',
    'Fingerprint auth available, but no fingerprint registered on the device',
  ],
])('Android: %s', (_name, availability, show, callback, value) => {
  const androidFingerprint = { isAvailable: answering(availability), show };
  expect(authenticate('Android', { androidFingerprint })).toEqual([callback, value]);
  androidFingerprint.isAvailable = failing('busy');
  expect(authenticate('Android', { androidFingerprint })).toEqual(['error', 'busy']);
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
