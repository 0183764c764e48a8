/*
 * Fetches the server's public key and sends it the session key, both through the request that
 * checks the certificate. The two exchanges share one helper, which applies the time limit, parses
 * the JSON and records each failure in the configuration before telling the caller. Only a
 * successful second exchange marks the key exchange as valid.
 */
import { LOGGER } from '#core/log/logger';
import { attempt, type Fail } from '#core/server/attempt';
import { handshakeBody, storePublicKey } from '#core/server/encryption/keyRequests';
import { loadLimit } from '#core/startup/loadLimit';
import { answerOf } from '../container/answerOf';
import type { Ok } from '../container/container';
import { configuration } from '../settings/configurationCheck';
import {
  formHeaders,
  type PinnedAnswer,
  postToServer,
  problemText,
  type RequestOptions,
  sendSecureHttpRequest,
} from './pinnedRequests';

/**
 * Tells the configuration check about a failed exchange, since the app must not sign on after one.
 */
function requestKey<Answer>(
  reqOptions: RequestOptions,
  failure: Fail,
  success: (text: string, answer: Answer) => void,
): void {
  // The configuration is updated first, so the caller's failure handler already sees the new
  // state.
  const fail: Fail = (message) => {
    configuration.keyExchangeValid = false;
    configuration.appValidationError = message;
    failure(message);
  };
  const ask = (ok: Ok<PinnedAnswer>, refuse: Ok<string | PinnedAnswer>) =>
    sendSecureHttpRequest({ reqOptions }, refuse, ok);
  answerOf(ask, loadLimit).then(
    ({ body }) =>
      attempt(
        () => JSON.parse(body),
        fail,
        (answer) => success(body, answer),
      ),
    (problem) => fail(problemText(problem)),
  );
}

export function getHybridPublicKey(failure: Fail, callback: (publicKey: string) => void): void {
  const fail: Fail = (message) => {
    LOGGER.error(message);
    failure(message);
  };
  requestKey(postToServer('gpk', 'generateKeyPair=true'), fail, (publicKey) => {
    // The key is stored as the server's raw text, and before the callback, so that the callback
    // can rely on it.
    storePublicKey(publicKey);
    callback(publicKey);
  });
}

export function hybridSetKey(
  key: string,
  checkValue: string,
  failure: Fail,
  callback: (payload: string) => void,
): void {
  const request = postToServer('hs', handshakeBody(key, checkValue), formHeaders);
  requestKey<{ payload?: string } | null>(request, failure, (_text, answer) => {
    configuration.keyExchangeValid = true;
    // JSON may also be null or lack the payload, and the callback then gets an empty text.
    callback(answer?.payload ?? '');
  });
}
