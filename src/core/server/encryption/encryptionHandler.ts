/*
 * Runs the key exchange and then seals requests and opens answers with the agreed key. A call of
 * setup loads the cipher code if necessary, makes a key, fetches the server's public key, wraps
 * the session key and a check value with it, and sends both. The exchange succeeds if the returned
 * payload opens to the check value. Steps pass their results on through callbacks, and the first
 * failing step ends the exchange for all waiting callers. Methods that use the cipher throw until
 * its code has loaded.
 */
import { LOGGER } from '../../log/logger';
import { needs } from '../../needs';
import { joinAddress } from '../../paths/join';
import { vq } from '../../root';
import { urlEncode } from '../../values/encoding';
import { attempt, type Fail } from '../attempt';
import { releaseHeldRequests } from '../sendWhenSealable';
import type { KeyRoad } from './keyRequests';

declare global {
  interface VqRoot {
    security: { EncryptionHandler: typeof EncryptionHandler };
  }
}

/** Data that is needed only during a key exchange. */
export const EncryptionHandlerPropt: { pubKey?: string; encMsg?: string } = {};

interface Caller {
  success(): void;
  failure: Fail;
}

type Code = typeof import('./cipher') & typeof import('./keyRequests');

/**
 * Shared by all handlers, so once one has loaded the code, a later setup begins its exchange
 * without waiting.
 */
let loadedCode: Code | undefined;

function code(): Code {
  if (!loadedCode) throw new Error('The code for encryption has not loaded yet.');
  return loadedCode;
}

/** Agrees on a session key with the server. It then encrypts requests and decrypts answers. */
export class EncryptionHandler {
  /**
   * Stays empty until validateKey accepts a key. It is the parsed form of _unParsedSecretKey, and
   * the two are set together.
   */
  _secretKey: Uint8Array = new Uint8Array();
  _unParsedSecretKey = '';
  _handshakeURL = 'hs';
  _publicKeyURL = 'gpk';
  _initialized = false;
  _requireEncryption = false;
  /**
   * A list that isn't empty means that an exchange is running; end empties it.
   */
  private callers: Caller[] = [];

  /**
   * A call during an exchange waits for that one, because two exchanges at once would mix up their
   * keys.
   */
  setup(success: () => void, failure: Fail): void {
    this.callers.push({ success, failure });
    if (this.callers.length > 1) return;
    if (needs.isHybrid) {
      this._handshakeURL = joinAddress(needs.domainUrl, 'hs');
      this._publicKeyURL = joinAddress(needs.domainUrl, 'gpk');
    }
    this._requireEncryption = needs.systemPreferences.isNeedEncryption();
    if (loadedCode) this.exchangeKeys();
    else {
      // The second callback hears only of a failed load, not of an exception in exchangeKeys.
      this.loadCode().then(
        () => this.exchangeKeys(),
        ({ message }) => this.end(message),
      );
    }
  }

  private exchangeKeys(): void {
    const fail: Fail = (message) => this.end(message);
    this.generateSecretKey(fail, (key) =>
      this.getPublicKey(fail, (publicKey) => {
        EncryptionHandlerPropt.pubKey = publicKey;
        this.encryptKey(fail, key, publicKey, (wrappedKey) =>
          this.setKey(wrappedKey, fail, (payload) => {
            // After a wrong check value the callers hear two messages: 'Handshake failed' from
            // here, then 'Key exchange failed!' from end.
            this._initialized = this.validateKey(payload, key, (message) => this.tell(message));
            this.end(this._initialized ? undefined : 'Key exchange failed!');
          }),
        );
      }),
    );
  }

  isInitialized(): boolean {
    return this._initialized;
  }

  /**
   * Many servers don't encrypt, so the cipher and the requests for keys come with the first exchange, or after the
   * page's first screen.
   */
  async loadCode(): Promise<void> {
    const [cipher, requests] = await Promise.all([import('./cipher'), import('./keyRequests')]);
    loadedCode = { ...cipher, ...requests };
  }

  /**
   * Returns where this page sends its key requests. A page with different addresses overrides this.
   */
  keyRoad(): KeyRoad {
    return {
      publicKeyAddress: this._publicKeyURL,
      handshakeAddress: this._handshakeURL,
      pinned: needs.isHybrid ? needs.pinnedRequests : undefined,
      storesPublicKey: true,
    };
  }

  generateSecretKey(failure: Fail, callback: (keyText: string) => void): void {
    // Covers a missing cipher module as well, since code() throws inside the step.
    attempt(
      () => code().newKeyText(),
      failure,
      callback,
      'Sorry!! Could not generate 128 bit secret key',
    );
  }

  generateTempSecretKey(failure: Fail, callback: (keyText: string) => void): void {
    this.generateSecretKey(failure, callback);
  }

  getPublicKey(failure: Fail, callback: (publicKey: string) => void): void {
    code().requestPublicKey(this.keyRoad(), failure, callback);
  }

  encryptKey(
    failure: Fail,
    keyText: string,
    publicKey: string,
    callback: (wrapped: string) => void,
  ): void {
    const message = 'Sorry!!! Secret key could not be encrypted';
    attempt(() => code().encryptFor(publicKey, keyText), failure, callback, message);
  }

  setKey(wrappedKey: string, failure: Fail, callback: (payload: string) => void): void {
    if (!this._handshakeURL) {
      failure('Server URL to obtain encrypted secret key from the server is not set');
      return;
    }
    const fail: Fail = (message) => {
      LOGGER.error('Temp Secret Key generation failed');
      failure(message);
    };
    this.generateTempSecretKey(fail, (checkValue) => {
      // Kept for opensToCheckValue, which compares it with the decrypted payload.
      EncryptionHandlerPropt.encMsg = checkValue;
      this.encryptKey(fail, checkValue, EncryptionHandlerPropt.pubKey ?? '', (wrappedCheck) =>
        code().requestHandshake(this.keyRoad(), wrappedKey, wrappedCheck, failure, callback),
      );
    });
  }

  /** Only a server that has the session key can have encrypted the check value with it. */
  validateKey(payload: string, keyText: string, failure: Fail): boolean {
    if (!this.opensToCheckValue(payload, keyText)) {
      failure('Handshake failed');
      return false;
    }
    LOGGER.info('Key exchange completed successfully.');
    // The key is stored only after the check, so a failed exchange leaves the previous key in
    // place.
    this._unParsedSecretKey = keyText;
    this._secretKey = code().parseKey(keyText);
    delete EncryptionHandlerPropt.encMsg;
    delete EncryptionHandlerPropt.pubKey;
    return true;
  }

  /**
   * During the check the key is passed in, because the field doesn't hold it yet.
   */
  decrypt(ciphertext: string, keyText = this._unParsedSecretKey): string {
    const { decryptBase64, parseKey } = code();
    return decryptBase64(ciphertext, parseKey(keyText));
  }

  encrypt(text: string): string {
    return code().encryptToHex(text, this._secretKey);
  }

  isError(text: string): boolean {
    return text.includes('ERROR');
  }

  encryptForm(element: Element): string {
    const inputs = [...element.querySelectorAll('input')];
    // If two inputs share a name, the later one wins: user=x followed by user=y gives only y.
    const fields = Object.fromEntries(inputs.map(({ name, value }) => [name, value]));
    return this.encryptQueryString(urlEncode(fields));
  }

  encryptQueryString(query: string): string {
    // The marker is added before encryption, so it travels inside the sealed text. An empty query
    // becomes '&encrypted=true'.
    return this._requireEncryption ? this.encrypt(`${query}&encrypted=true`) : query;
  }

  private opensToCheckValue(payload: string, keyText: string): boolean {
    try {
      // A payload sealed with another key can make the decryption throw, which counts as a
      // mismatch like a wrong text.
      return this.decrypt(payload, keyText) === EncryptionHandlerPropt.encMsg;
    } catch {
      return false;
    }
  }

  private tell(message: string): void {
    // The copy keeps the loop from reaching callers that a callback adds through setup.
    for (const { failure } of [...this.callers]) failure(message);
  }

  /**
   * The callers may start a new exchange at once, so this one has to be over before they are
   * called.
   */
  private end(problem?: string): void {
    const callers = this.callers;
    this.callers = [];
    // Only undefined means success. An empty message is a failure, too, such as the one for an
    // empty answer from the server.
    releaseHeldRequests(problem === undefined);
    for (const { success, failure } of callers) {
      if (problem === undefined) success();
      else failure(problem);
    }
  }
}

vq.security = { EncryptionHandler };
