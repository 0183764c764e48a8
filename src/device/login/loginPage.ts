import { isSecondTap } from '#core/events/secondTap';
import { LOGGER } from '#core/log/logger';
import { answerOf } from '../container/answerOf';
import { container } from '../container/container';
import { promptServerDetails, showAlert } from '../lifeCycle/nativeDialogs';
import { showAboutPage } from '../logFile/aboutPage';
import { deleteLogFile } from '../logFile/logFile';
import { sendLogs } from '../logFile/supportMail';
import { useConfiguredServer } from '../settings/configuredServer';
import { getDomainUrl, getHybridAjaxInd, getQevUrl, setting } from '../settings/settings';
import { tellStartFailure } from '../startUp/startFailure';
import { authenticate } from './authenticate';
import { isNeedEncryptionForLogin, triggerLoginEncryption } from './loginEncryption';
import { beginAttempt, endAttempt, field, loginForm } from './loginForm';
import { lock } from './passphraseCipher';
import './loginPage.css';

const element = (id: string) => document.getElementById(id) as HTMLElement;

/** The texts for empty fields, in the order of the fields. */
const reminders = Object.entries({
  loginid: 'Please enter your valid user id',
  password: 'Please enter your password',
  captcha_math: 'Please enter answer',
});

/** Logs on with what the user has typed, once all fields are filled. */
export function validateForm(): void {
  element('errorArea').textContent = '';
  element('successArea').textContent = '';
  // Phones add a blank after a word that they have suggested.
  for (const name of ['loginid', 'captcha_math']) field(name).value = field(name).value.trim();
  for (const [name, reminder] of reminders) {
    const isMissing = field(name).value === '';
    element(`${name}Message`).textContent = isMissing ? reminder : '';
    if (isMissing) {
      field(name).focus();
      return;
    }
  }
  const typedPassword = field('password').value;
  try {
    encryptPassowrd(setting('login-salt'));
  } catch (error) {
    LOGGER.error('The password could not be encrypted', error);
    showAlert('Login Error');
    endAttempt();
    return;
  }
  beginAttempt();
  const [userId = '', password = '', answer = ''] = reminders.map(([name]) => field(name).value);
  authenticate(userId, password, answer, typedPassword);
}

export function encryptPassowrd(salt: string): void {
  if (!salt) throw new Error('The settings hold no login salt.');
  field('password').value = encryptJS(field('password').value, salt, 256);
}

/** The server supports only one key size. */
export const encryptJS = (password: string, salt: string, _keySize: number): string =>
  lock(password, salt);

/** The number prevents a cached picture, whose solution the server has forgotten. */
export function resetCaptcha(): void {
  const picture = element('captcha') as HTMLImageElement;
  picture.src = `${getQevUrl()}CaptchaServlet?${Math.random()}`;
}

function showAbout(): void {
  showAboutPage(
    () => {},
    (reason) => alert(reason),
  );
}

function sendAndClearLogs(): void {
  sendLogs((outcome) => {
    if (outcome === 'sent') deleteLogFile();
  });
}

/**
 * Deletes the cookies of an earlier user at the start. The key and the captcha belong to the new
 * session, so they are requested one after the other.
 */
export async function loginDeviceReady(): Promise<void> {
  const kind = getHybridAjaxInd() === 'true' ? 'native' : '';
  if (getDomainUrl() && container.clearCookies) {
    await answerOf<void>((ok, fail) => container.clearCookies?.(ok, fail, kind)).catch(() => {});
  }
  if (isNeedEncryptionForLogin()) await triggerLoginEncryption();
  resetCaptcha();
}

/** Fills the page, and binds its controls. */
export function openLoginPage(): void {
  try {
    // In a new browser, the landing page has not chosen the server yet.
    if (!getDomainUrl()) useConfiguredServer();
    field('loginid').defaultValue = setting('default-login-id');
    field('password').defaultValue = setting('default-password');
  } catch (error) {
    tellStartFailure(error);
    return;
  }
  loginForm().addEventListener('submit', (event) => {
    event.preventDefault();
    validateForm();
  });
  const actions = {
    pageTitle: () => element('maintenance').removeAttribute('hidden'),
    refreshCaptcha: resetCaptcha,
    changeServer: promptServerDetails,
    about: showAbout,
    sendLogs: sendAndClearLogs,
  };
  for (const [id, run] of Object.entries(actions)) {
    // The phone's own dialogs appear with a delay, so a hasty second tap would open another one.
    element(id).addEventListener('click', (event) => isSecondTap(event) || run());
  }
  container.on('deviceready', loginDeviceReady);
}

Object.assign(globalThis, {
  encryptJS,
  encryptPassowrd,
  loginDeviceReady,
  resetCaptcha,
  sendLogs: sendAndClearLogs,
  showAboutPage: showAbout,
  switchServer: promptServerDetails,
  validateForm,
});
