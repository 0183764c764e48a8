/*
 * Checks the cipher functions against fixed texts and against Node's own crypto, which plays the
 * server. One key serves the tests of texts, and the last test makes an RSA pair to open what
 * encryptFor has wrapped.
 */
import { constants, createCipheriv, generateKeyPairSync, privateDecrypt } from 'node:crypto';
import { expect, test } from 'vitest';
import { decryptBase64, encryptFor, encryptToHex, newKeyText, parseKey } from './cipher';

const keyText = '000102030405060708090a0b0c0d0e0f';
const key = parseKey(keyText);

test('texts have the form that the server reads and writes', () => {
  expect(encryptToHex('a=1&b=&encrypted=true', key)).toBe(
    'afd7670ecb392b0541d5234170cc5443292aa15c4348514a673b46cf7b46d43e',
  );
  expect(decryptBase64('dx0XW6RjEOlYkmUreWjBgQ==', key)).toBe('{"x":"₹ 5"}');
});

test('large texts come through whole', () => {
  // 13 characters or 17 UTF-8 bytes a time, so about 3.4 million bytes in all.
  const text = '₹ 5, größer; '.repeat(200_000);
  // The key is passed twice because it is the initialisation vector, too.
  const server = () => createCipheriv('aes-128-cbc', key, key);
  const sealedBy = (form: 'hex' | 'base64') => {
    const cipher = server();
    return Buffer.concat([cipher.update(text), cipher.final()]).toString(form);
  };
  // Comparing first keeps a failure from printing megabytes of text.
  expect(encryptToHex(text, key) === sealedBy('hex')).toBe(true);
  expect(decryptBase64(sealedBy('base64'), key) === text).toBe(true);
});

test('each key is new: 32 lowercase hex digits', () => {
  expect(newKeyText()).toMatch(/^[0-9a-f]{32}$/);
  expect(newKeyText()).not.toBe(newKeyText());
});

test('the owner of the public key, and nobody else, can read a wrapped key', () => {
  const { publicKey, privateKey } = generateKeyPairSync('rsa', { modulusLength: 2048 });
  const { n, e } = publicKey.export({ format: 'jwk' });
  // JWK numbers are base64url, while encryptFor reads hexadecimal digits.
  const hex = (part = '') => Buffer.from(part, 'base64url').toString('hex');
  const wrapped = encryptFor(JSON.stringify({ n: hex(n), e: hex(e) }), keyText);
  expect(wrapped).toMatch(/^([0-9a-f]{2}){256}$/);
  // Without padding removal, the result still shows the bytes around the text.
  const padded = privateDecrypt(
    { key: privateKey, padding: constants.RSA_NO_PADDING },
    Buffer.from(wrapped, 'hex'),
  );
  expect([...padded.subarray(0, 2)]).toEqual([0, 2]);
  // The first zero byte after the two leading ones ends the filler.
  expect(padded.subarray(padded.indexOf(0, 2) + 1).toString()).toBe(keyText);
});
