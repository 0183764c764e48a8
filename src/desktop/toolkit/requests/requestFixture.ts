import { beforeAll, beforeEach, vi } from 'vitest';
import { type PreparedOptions, requests } from './request';

/** Removes the app's own listeners to requests while the tests of a file run. */
export const hearAlone = () =>
  beforeAll(() => {
    const { listeners } = requests;
    requests.purgeListeners();
    return () => {
      requests.listeners = listeners;
    };
  });

/**
 * Passes the requests of a file's tests to a function in place of the server. It answers by calling their callbacks.
 */
export function takeRequests(take: (request: PreparedOptions) => void): void {
  hearAlone();
  beforeAll(() => requests.on('beforerequest', (_request, options) => take(options)));
  beforeEach(() => void vi.spyOn(XMLHttpRequest.prototype, 'send').mockReturnValue());
}
