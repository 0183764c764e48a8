/*
 * Passes tasks that a page cannot do to its own server, as form posts under "/phone/". The reply
 * is JSON with either an `answer` or an `error`, which decides the callback that runs.
 */
import { encode } from '#core/values/encoding';
import type { ConnectionProblem, Container, Hybrid, Ok, PinnedRequest } from '../container';

type Done = Parameters<InstanceType<Hybrid['PinnedHTTPS']>['request']>[1];

/** A page can neither check certificates nor read all its cookies, but its server can. */
async function askServer<Answer>(
  task: 'cookies' | 'pinned' | 'validate',
  fields: Record<string, string>,
  ok: Ok<Answer>,
  fail: Ok<ConnectionProblem>,
): Promise<void> {
  const body = new URLSearchParams(fields);
  // The status of the response is not looked at. A lost connection and a body that is not JSON
  // both end in the `catch`, which turns them into an error of the same form as the server's.
  const { answer, error } = await fetch(`/phone/${task}`, { method: 'POST', body })
    .then((response) => response.json())
    .catch((problem) => ({ error: `CONNECTION_FAILED: ${problem}` }));
  if (error === undefined) ok(answer);
  else fail(error);
}

export class PinnedHTTPS {
  constructor(private readonly fingerprints: string[]) {}

  request(request: PinnedRequest, done: Done): void {
    const fields = { fingerprints: this.fingerprints.join(), request: encode(request) };
    // `done` serves for both outcomes: a failure arrives as its first argument, a success as its
    // second after undefined.
    askServer('pinned', fields, (answer: Parameters<Done>[1]) => done(undefined, answer), done);
  }
}

export const validateServer: Hybrid['validateServer'] = (ok, fail, address, fingerprint) => {
  askServer('validate', { address, fingerprint }, ok, fail);
};

/** Pinned requests use the same cookies as the page. */
export const clearCookies: NonNullable<Container['clearCookies']> = (ok, fail) => {
  askServer('cookies', {}, ok, fail);
};
