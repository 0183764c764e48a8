import { beforeEach } from 'vitest';
import type { RequestParams } from '#core/server/requestConfig';
import type { Fields } from '#core/store/storeRecord';
import { takeRequests } from '../../../toolkit/requests/requestFixture';

interface Sent {
  params?: unknown;
  success?(answer: { status: number; responseText: string }, options: never): void;
  failure?(answer: { status: number; responseText: string }, options: never): void;
}

/** The server of a list in tests. A test sets its records. */
export const testServer = {
  records: [] as Fields[],
  /** The fields of each request, the newest last. */
  sent: [] as RequestParams[],
  isDown: false,

  request({ params, success, failure }: Sent): void {
    const fields = params as RequestParams;
    const { records, sent, isDown } = testServer;
    const { start = 0, limit = records.length } = fields as { start?: number; limit?: number };
    sent.push(fields);
    const value = {
      ALL_RECORDS: records.slice(start, start + limit),
      TOTAL_COUNT: records.length,
      ADDITIONAL_DATA: { UNIQUE_COLUMN: 'NO' },
    };
    const responseText = JSON.stringify({ response: { value } });
    if (isDown) failure?.({ status: 500, responseText: '' }, {} as never);
    else success?.({ status: 200, responseText }, {} as never);
  },
};

/** Sends the requests of lists to this server during the tests of a file. */
export function askTestServer(): void {
  takeRequests(testServer.request);
  beforeEach(() => {
    testServer.sent.length = 0;
    Object.assign(testServer, { isDown: false });
  });
}
