/*
 * Checks user id, encrypted password and captcha sum together, and starts a session for the
 * account if all three are right.
 */
import type { Marketplace } from '../../core/marketplace';
import { type Answer, json, withCookie } from '../../core/transport/answer';
import { packageSetting } from '../../core/transport/packageFiles';
import type { SampleRequest } from '../../core/transport/request';
import { openPassphraseText } from './passphraseText';

/** Signs a user on with a password. The app encrypts it with a passphrase from its settings. */
export async function authenticate(
  request: SampleRequest,
  { sessions, accounts }: Marketplace,
): Promise<Answer> {
  const { loginid = '', password = '', captcha_math = '' } = request.fields;
  const typed = openPassphraseText(password, await packageSetting('login-salt'));
  const account = accounts.get(loginid);
  // A password that can't be decrypted is undefined here and fails. So does an empty answer
  // without a picture, because captchaResult is then undefined, which equals no text.
  const isRight =
    account !== undefined &&
    typed === 'sample' &&
    captcha_math.trim() === sessions.find(request)?.captchaResult;
  if (!isRight) return json([{ ERROR_MESSAGE: 'Wrong user id, password or answer' }]);
  return withCookie(json([{ STATUS: 'SUCCESS' }]), sessions.start(account));
}
