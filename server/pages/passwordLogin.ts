/*
 * Answers the login form: it decrypts the password with a passphrase from the package's settings,
 * compares it, the user name and the captcha's result with the expected ones, and starts a new
 * session if all three fit.
 */
import { type Answer, json, withCookie } from '../answer';
import { openPassphraseText } from '../encryption/passphraseText';
import type { Marketplace } from '../marketplace';
import { packageSetting } from '../packageFiles';
import type { SampleRequest } from '../request';
import { userName } from './signOn';

/** The login with a password, which the app encrypts with a passphrase of its settings. */
export async function authenticate(
  request: SampleRequest,
  { sessions }: Marketplace,
): Promise<Answer> {
  const { loginid, password = '', captcha_math = '' } = request.fields;
  const typed = openPassphraseText(password, await packageSetting('login-salt'));
  // Without a session captchaResult is undefined, which no trimmed text equals, so the login is
  // refused.
  const isRight =
    loginid === userName &&
    typed === 'sample' &&
    captcha_math.trim() === sessions.find(request)?.captchaResult;
  if (!isRight) return json([{ ERROR_MESSAGE: 'Wrong user id, password or answer' }]);
  return withCookie(json([{ STATUS: 'SUCCESS' }]), sessions.start());
}
