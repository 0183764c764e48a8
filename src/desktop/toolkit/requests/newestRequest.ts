import type { Owner } from '#core/components/lifetime';
import { type Answer, type RequestOptions, request } from './request';

interface Waiting extends Omit<RequestOptions, 'success' | 'failure' | 'callback' | 'signal'> {
  take(answer: Answer): void;
  /** Also runs if the answer contains an error. */
  fail(answer: Answer): void;
}

/** Sends requests and answers only the newest one. After the end of the owner none is answered. */
export class NewestRequest {
  private newest?: AbortController;

  constructor(private readonly owner: Owner) {
    owner.own(() => this.newest?.abort());
  }

  send({ take, fail, ...options }: Waiting): void {
    this.newest?.abort();
    if (this.owner.hasEnded) return;
    this.newest = new AbortController();
    let hasCome = false;
    request({
      ...options,
      signal: this.newest.signal,
      success() {
        hasCome = true;
      },
      // The page reports most failures to the user itself, and then drops the other callbacks.
      callback: (answer) => (hasCome ? take(answer) : fail(answer)),
    });
  }
}
