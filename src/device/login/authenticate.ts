import { needs } from '#core/needs';
import { page } from '#core/server/page';
import { decryptResponseText } from '#core/server/sealing';
import { ownGlobal } from '#core/values/ownGlobal';
import { deviceFields } from '../deviceData/deviceFields';
import { showAlert } from '../lifeCycle/nativeDialogs';
import type { LogCode } from '../logFile/logCodes';
import { logToFile } from '../logFile/logFile';
import { configuration, validateAppConfiguration } from '../settings/configurationCheck';
import { getHybridAjaxInd, getQevUrl, setting } from '../settings/settings';
import { keepSignOnAnswer } from '../signOn/signOnAnswer';
import { loginFailure, type Refusal, readLoginAnswer } from './loginAnswer';
import { isNeedEncryptionForLogin, triggerLoginEncryption } from './loginEncryption';
import { endAttempt, formFields } from './loginForm';
import { isKeptLogin, keepLogin } from './offlineEntry';
import { post } from './post';
import { validateServer } from './serverValidation';

/**
 * Logs a user on. The server gets the encrypted password. Without a network, the typed password
 * opens the app, but only for the user who was the last to log on with one.
 */
export async function authenticate(
  userId: string,
  password: string,
  captchaAnswer: string,
  typedPassword = '',
): Promise<void> {
  if (needs.networkState !== 'ACTIVE') {
    if (await isKeptLogin(userId, typedPassword)) enterApp('OFFLINE_LOGIN', userId);
    else refuse({ message: loginFailure });
    return;
  }
  const manager = ownGlobal('deviceManager');
  if (!manager) {
    endAttempt();
    return;
  }
  const login = async (deviceData: string) => {
    const fields = formFields({ loginid: userId, password, captcha_math: captchaAnswer });
    const form = new URLSearchParams(`${fields}&${deviceFields(deviceData)}`);
    const { status, text } = await post(getQevUrl() + setting('login-path'), form);
    validateLoginResponse(text, userId, typedPassword, status);
  };
  manager.getDeviceData(
    async (deviceData) => {
      const problem = await findProblem();
      if (problem !== undefined) refuse({ message: problem || 'Login Error' });
      else if (getHybridAjaxInd() === 'true') validateServer(() => login(deviceData));
      else login(deviceData);
    },
    () => refuse({ message: 'Login Error', reason: 'Device Data Fetch Failed' }),
  );
}

/** Returns why the app may not send a password now. */
async function findProblem(): Promise<string | undefined> {
  const problem = isNeedEncryptionForLogin() ? await triggerLoginEncryption() : undefined;
  if (problem !== undefined) return problem;
  return validateAppConfiguration() ? undefined : configuration.appValidationError;
}

/** Enters the app if the server's answer reports a success. */
export async function validateLoginResponse(
  answer: string,
  userId: string,
  typedPassword = '',
  status = 200,
): Promise<void> {
  const text = (isNeedEncryptionForLogin() ? decryptResponseText(answer) : answer) ?? '';
  const outcome = readLoginAnswer(text, status);
  if (outcome === 'SUCCESS') {
    await keepSignOnAnswer(text);
    if (typedPassword) await keepLogin(userId, typedPassword);
    enterApp('LOGGED_IN', userId);
  } else if (outcome === 'OTHER_STEP') endAttempt();
  else refuse(outcome);
}

function enterApp(code: LogCode, userId: string): void {
  logToFile('', code, [userId], () => {
    endAttempt();
    page.open(`VQHome.html${location.search}`);
  });
}

function refuse({ message, title, reason = message }: Refusal): void {
  showAlert(message, title);
  endAttempt();
  logToFile('', 'LOGIN_ERROR', [reason]);
}

Object.assign(globalThis, { authenticate, validateLoginResponse });
