import { constants, generateKeyPairSync, type KeyObject, privateDecrypt } from 'node:crypto';
import type { Marketplace } from '../marketplace';
import { type Answer, json, withCookie } from '../transport/answer';
import { notFound } from '../transport/page';
import type { SampleRequest } from '../transport/request';
import { keepKey, seal } from './sealing';

export const newKeyPair = () => generateKeyPairSync('rsa', { modulusLength: 2048 });

const hexNumber = (text = '') => Buffer.from(text, 'base64url').toString('hex');

export function publicKey(_: SampleRequest, { keyPair }: Marketplace): Answer {
  if (!keyPair) return notFound();
  const { n, e } = keyPair.publicKey.export({ format: 'jwk' });
  return json({ n: hexNumber(n), e: hexNumber(e) });
}

/** Node does not remove this padding: the bytes 0 and 2, random ones, and another 0. */
function unwrap(wrapped: string, key: KeyObject): string {
  const padded = privateDecrypt(
    { key, padding: constants.RSA_NO_PADDING },
    Buffer.from(wrapped, 'hex'),
  );
  return padded.subarray(padded.indexOf(0, 2) + 1).toString();
}

/**
 * Takes the page's key, and proves that the server could read it by sending the check value back. A link or a picture
 * can't add a key.
 */
export function handshake(request: SampleRequest, { keyPair, sessions }: Marketplace): Answer {
  if (!keyPair || request.method !== 'POST') return notFound();
  const { key = '', encMsg = '' } = request.fields;
  const sealingKey = Buffer.from(unwrap(key, keyPair.privateKey), 'hex');
  const { session, cookie } = sessions.visit(request);
  keepKey(session, sealingKey);
  const payload = seal(unwrap(encMsg, keyPair.privateKey), sealingKey);
  return withCookie(json({ payload }), cookie);
}
