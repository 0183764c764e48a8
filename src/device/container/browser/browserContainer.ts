/*
 * Builds an object with the same members as the phone's container, so that the app can run in a
 * browser. Most work lies in the imported modules; what remains here are short answers read from
 * the simulated phone data. The whole object passes through withFaults before it is exported.
 */
import type { Container } from '../container';
import { contacts, scanner } from './addressBook';
import { calendar } from './calendar';
import { camera, fileChooser } from './chosenFiles';
import { ask, dialogs, listPicker } from './dialogs';
import { withFaults } from './faults';
import { files } from './files';
import { onLifeEvent } from './lifeEvents';
import { mail, print, printPage, setPushAction, sms } from './outbox';
import { answerWith, later, readPhone, setPhone } from './phoneData';
import { push, pushInit } from './push';
import { clearCookies, PinnedHTTPS, validateServer } from './serverTasks';
import { openDocument } from './viewer';
import { openBrowser } from './windows';

/** Replaces the phone for `npm start` and for tests. These may also replace any of its members. */
export const browserContainer: Container = withFaults({
  on: onLifeEvent,
  get pageRoot() {
    // Resolving "." drops the file name and the query: a page at /app/index.html has its root at
    // /app/.
    return new URL('.', location.href).href;
  },
  exitApp: () => window.close(),
  get device() {
    return readPhone('device');
  },
  uniqueId: (ok, fail) => answerWith('uniqueId', ok, fail),
  app: {
    // The value is read when the answer is given and not when it is asked for, so a change in
    // between still counts.
    version: (ok) => later(() => ok(readPhone('app').version)),
    name: (ok) => later(() => ok(readPhone('app').name)),
    packageName: (ok) => later(() => ok(readPhone('app').packageName)),
  },
  // The browser tells only whether it is online, so any connection is reported as wifi.
  connectionType: () => (navigator.onLine ? 'wifi' : 'none'),
  dialogs,
  openBrowser,
  appPreferences: {
    store(ok, _fail, name, value) {
      // The other settings are copied over, so storing one name replaces its own value and keeps
      // the rest.
      setPhone('appPreferences', { ...readPhone('appPreferences'), [name]: value });
      later(ok);
    },
    show(ok) {
      // Each setting becomes a line such as "name: value". Closing the dialog in any way reports
      // success.
      const lines = Object.entries(readPhone('appPreferences')).map((entry) => entry.join(': '));
      ask({ title: 'Settings', message: lines.join('\n'), buttons: ['Ok'] }, () => ok?.());
    },
  },
  clearCookies,
  mail,
  print,
  printPage,
  files,
  openDocument,
  camera,
  push,
  sms,
  iosFingerprint: {
    isAvailable: (ok, fail) => answerWith('iosFingerprint', ok, fail),
    // Both ways of checking a fingerprint share one preset answer. Whether the reader is available
    // is set separately, so a test can have a reader that is present but refuses.
    verify: (_message, ok, fail) => answerWith('iosFingerprintCheck', ok, fail),
    verifyWithFallback: (_message, _button, ok, fail) =>
      answerWith('iosFingerprintCheck', ok, fail),
  },
  androidFingerprint: {
    isAvailable: (ok, fail) => answerWith('androidFingerprint', ok, fail),
    show: (_id, _secret, ok, fail) => answerWith('androidFingerprintCheck', ok, fail),
  },
  contacts,
  listPicker,
  scanner,
  calendar,
  hybrid: {
    PinnedHTTPS,
    validateServer,
    isRooted: (ok) => later(() => ok(readPhone('rooted'))),
    pushInit,
    setPushAction,
    fileChooser,
  },
});
