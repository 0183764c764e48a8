import { LOGGER } from '../log/logger';
import { needs } from '../needs';
import { vq } from '../root';
import { encode, urlEncode } from '../values/encoding';
import { isEmpty, isObject, isString } from '../values/kinds';
import type { EncryptionHandler } from './encryption/encryptionHandler';
import type { RequestConfig } from './requestConfig';

declare global {
  interface VqRoot {
    /** Defined once the encryption module has loaded. */
    encryptHandler?: EncryptionHandler;
  }
  interface VqJsutil {
    addEncryptionLayerToAjax: typeof addEncryptionLayerToAjax;
    decryptResponseText: typeof decryptResponseText;
  }
}

interface Envelope {
  status: unknown;
  data: string;
  statuscode: number | string;
}

/** Replaces all parameters with one that only the server can read. */
export function addEncryptionLayerToAjax(config: RequestConfig): void {
  if (!needs.systemPreferences.isNeedEncryption()) return;
  const data = vq.encryptHandler?.encryptQueryString(urlEncode(config.data ?? config.params ?? {}));
  config.data = { data };
  config.params = config.data;
}

/** Note this when a request is sealed, since another exchange may replace the key before its answer comes. */
export const sealingKey = (): string | undefined => vq.encryptHandler?._unParsedSecretKey;

/**
 * Decrypts an answer. Returns undefined if it reports a failure or cannot be read. Other texts are
 * returned unchanged.
 */
export function decryptResponseText<T>(answer: T, key = sealingKey()): T | string | undefined {
  if (!needs.systemPreferences.isNeedEncryption()) return answer;
  if (isEmpty(answer)) return undefined;
  const text = isString(answer) ? answer : encode(answer);
  const envelope = asEnvelope(text);
  if (!envelope) return text;
  if (Number(envelope.statuscode) !== 200) return undefined;
  try {
    return vq.encryptHandler?.decrypt(envelope.data, key);
  } catch (error) {
    LOGGER.error('A sealed answer could not be opened', error);
    return undefined;
  }
}

function asEnvelope(text: string): Envelope | undefined {
  if (!text.includes('"statuscode"')) return undefined;
  try {
    const record: unknown = JSON.parse(text);
    const isEnvelope =
      isObject(record) && ['status', 'data', 'statuscode'].every((name) => name in record);
    return isEnvelope ? (record as unknown as Envelope) : undefined;
  } catch {
    return undefined;
  }
}

vq.jsutil.addEncryptionLayerToAjax = addEncryptionLayerToAjax;
vq.jsutil.decryptResponseText = decryptResponseText;
