import { beforeAll, beforeEach, vi } from 'vitest';
import { type PreparedOptions, requests } from './request';

/** Lets the tests of a file hear of requests alone, whatever the app listens to on the same page. */
export const hearAlone = () =>
  beforeAll(() => {
    const { listeners } = requests;
    requests.purgeListeners();
    return () => {
      requests.listeners = listeners;
    };
  });

/** Hands the requests of a file's tests to a function in place of the server. It answers by their callbacks. */
export function takeRequests(take: (request: PreparedOptions) => void): void {
  hearAlone();
  beforeAll(() => requests.on('beforerequest', (_request, options) => take(options)));
  beforeEach(() => void vi.spyOn(XMLHttpRequest.prototype, 'send').mockReturnValue());
}
