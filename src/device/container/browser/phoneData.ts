import { decode, encode } from '#core/values/encoding';
import { isObject } from '#core/values/kinds';
import type {
  Contact,
  Device,
  Fail,
  FingerprintAvailability,
  FingerprintResult,
  Ok,
} from '../container';

/** If an answer has this form, the call fails with the error in it. */
export interface Failure {
  failure: unknown;
}

export interface CalendarEvent {
  title: string;
  location: string;
  notes: string;
  start: unknown;
  end: unknown;
}

/** What a phone may do with a call instead of answering it at once. */
export type Fault = 'late' | 'lost' | 'refused';

/** The properties of the phone, and its answers. */
export interface PhoneData {
  device: Device;
  uniqueId: string | Failure;
  app: { version: string; name: string; packageName: string };
  appPreferences: Record<string, string>;
  contacts: Contact[];
  calendar: CalendarEvent[];
  canSendMail: boolean;
  mailClosed: 'sent' | 'cancelled';
  smsSent: unknown;
  smsWatch: null | Failure;
  pushToken: string | Failure;
  rooted: boolean;
  androidFingerprint: FingerprintAvailability | Failure;
  androidFingerprintCheck: FingerprintResult | Failure;
  iosFingerprint: unknown;
  iosFingerprintCheck: unknown;
  /** The calls with a fault, by their names in the container, such as "files.resolve". */
  faults: Record<string, Fault>;
}

const noFingerprint = { failure: { localizedDescription: 'A browser reads no fingerprints.' } };

const defaults: PhoneData = {
  device: {
    container: '1.0.0',
    model: 'Desktop',
    platform: 'browser',
    uuid: 'SAMPLE-DEVICE-1',
    version: '10.1',
    manufacturer: 'Browser',
  },
  uniqueId: 'SAMPLE-DEVICE-1',
  app: { version: '1.0.0', name: 'Fulfilment', packageName: 'sample.fulfilment' },
  appPreferences: {},
  contacts: [],
  calendar: [],
  canSendMail: true,
  mailClosed: 'sent',
  smsSent: 'OK',
  smsWatch: null,
  pushToken: '',
  rooted: false,
  androidFingerprint: { isAvailable: false, hasEnrolledFingerprints: false },
  androidFingerprintCheck: noFingerprint,
  iosFingerprint: noFingerprint,
  iosFingerprintCheck: noFingerprint,
  faults: {},
};

/**
 * The data is in web storage as JSON text, under "phone." and its name. So a test can set each
 * answer before the page loads.
 */
export function readPhone<Name extends keyof PhoneData>(name: Name): PhoneData[Name] {
  // Tests without a page have no web storage.
  const kept = globalThis.localStorage?.getItem(`phone.${name}`);
  return kept ? decode(kept) : defaults[name];
}

export function setPhone<Name extends keyof PhoneData>(name: Name, value: PhoneData[Name]): void {
  localStorage.setItem(`phone.${name}`, encode(value));
}

/** A phone answers asynchronously. */
export const later = (run: () => void): void => {
  setTimeout(run);
};

export function answerWith<Name extends keyof PhoneData>(
  name: Name,
  ok: Ok<Exclude<PhoneData[Name], Failure>>,
  fail: Fail,
): void {
  const value = readPhone(name);
  later(() => {
    if (isObject(value) && 'failure' in value) fail(value.failure);
    else ok(value as Exclude<PhoneData[Name], Failure>);
  });
}
