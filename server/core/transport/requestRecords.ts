/*
 * Keeps a history of requests and lets callers wait for one still to come. `next` stores a match
 * with its promise's resolver, and `add` settles and removes whatever waiting entries fit the new
 * request.
 */
import { type Match, matches } from './matches';
import type { SampleRequest } from './request';

export class RequestRecords {
  /** All requests to the server so far, except those for package files. */
  readonly all: SampleRequest[] = [];
  #waiting: { match: Match; resolve: (request: SampleRequest) => void }[] = [];

  /**
   * Earlier requests in `all` are not searched, so call this before the request is triggered.
   * Without a match the promise stays pending.
   */
  next(match: Match): Promise<SampleRequest> {
    return new Promise((resolve) => this.#waiting.push({ match, resolve }));
  }

  add(request: SampleRequest, isPackageFile: boolean): void {
    if (!isPackageFile) this.all.push(request);
    // One request can settle several waiting entries. A package file can do so too, although it is
    // not in `all`.
    this.#waiting = this.#waiting.filter(({ match, resolve }) => {
      const isNext = matches(match, request, isPackageFile);
      if (isNext) resolve(request);
      return !isNext;
    });
  }
}
