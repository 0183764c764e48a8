import { generateKeyPairSync, sign, X509Certificate } from 'node:crypto';

/** Encodes one value in DER: its type, its length and its content. */
function value(type: number, ...parts: Uint8Array[]): Buffer {
  const content = Buffer.concat(parts);
  const { length } = content;
  const digits = length < 256 ? [length] : [length >> 8, length & 255];
  const size = length < 128 ? digits : [0x80 + digits.length, ...digits];
  return Buffer.concat([Buffer.from([type, ...size]), content]);
}

const list = (...parts: Uint8Array[]) => value(0x30, ...parts);
const time = (text: string) => value(0x17, Buffer.from(text));
const identifier = (hex: string) => value(0x06, Buffer.from(hex, 'hex'));

const commonName = identifier('550403');
const ecdsaWithSha256 = list(identifier('2a8648ce3d040302'));

/** Makes a certificate for this machine. Only clients that know its fingerprint trust it. */
export function makeCertificate() {
  const { privateKey, publicKey } = generateKeyPairSync('ec', { namedCurve: 'P-256' });
  const name = list(value(0x31, list(commonName, value(0x0c, Buffer.from('localhost')))));
  const content = list(
    value(0x02, Buffer.from([1])),
    ecdsaWithSha256,
    name,
    list(time('200101000000Z'), time('491231235959Z')),
    name,
    publicKey.export({ type: 'spki', format: 'der' }),
  );
  const signature = value(0x03, Buffer.from([0]), sign('sha256', content, privateKey));
  const certificate = new X509Certificate(list(content, ecdsaWithSha256, signature));
  return {
    key: privateKey.export({ type: 'pkcs8', format: 'pem' }),
    cert: certificate.toString(),
    /** Both fingerprints are pairs of capital hex digits, joined by colons. */
    sha1: certificate.fingerprint,
    sha256: certificate.fingerprint256,
  };
}

export type Certificate = ReturnType<typeof makeCertificate>;
