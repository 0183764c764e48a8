import { container, type PinnedRequest } from '../container/container';
import { getServerIp, getServerPath, getServerPort } from '../settings/serverAddress';
import { getCertficateFingerprint } from '../settings/settings';

export type RequestOptions = Omit<PinnedRequest, 'userAgent'> & { userAgent?: string };

export interface PinnedAnswer {
  statusCode: number;
  body: string;
}

export const formHeaders = { 'Content-type': 'application/x-www-form-urlencoded' };

/** Sends a request to the app's own server. */
export const postToServer = (
  servlet: string,
  body: string,
  headers?: Record<string, string>,
): RequestOptions => ({
  method: 'POST',
  host: getServerIp(),
  port: getServerPort(),
  path: getServerPath() + servlet,
  headers,
  body,
});

/**
 * Sends a request only if the server's certificate is one of the expected ones. A failure is
 * reported as a text or, if the server has refused, as its whole answer.
 */
export function sendSecureHttpRequest<Scope extends { reqOptions: RequestOptions }>(
  scope: Scope,
  failure: (this: Scope, problem: string | PinnedAnswer) => void,
  success: (this: Scope, answer: PinnedAnswer) => void,
): void {
  const fingerprints = getCertficateFingerprint();
  if (!container.hybrid || fingerprints.length === 0) {
    failure.call(scope, 'The certificate of the server cannot be checked.');
    return;
  }
  const options = Object.assign(scope.reqOptions, { userAgent: navigator.userAgent });
  new container.hybrid.PinnedHTTPS(fingerprints).request(options, (error, answer) => {
    if (!error && answer?.statusCode === 200) success.call(scope, answer);
    else failure.call(scope, error || answer || 'The server did not answer.');
  });
}

export const problemText = (problem: string | PinnedAnswer): string =>
  typeof problem === 'string' ? problem : `The server answered with status ${problem.statusCode}`;
