import { decode } from '#core/values/encoding';
import type { RecordRequest } from '#metadata/cache/recordLoader';
import { request } from '../../toolkit/requests/request';

/**
 * Sends a request for a record. After a failure the listeners of all requests show a dialog, and leave only the last
 * callback.
 */
export function sendForRecord({ params, success, failure }: RecordRequest): void {
  let answer: unknown;
  request({
    params,
    mustHave: 'response',
    success({ responseText }) {
      answer = decode(responseText);
      success?.(answer);
    },
    callback() {
      if (answer === undefined) failure?.();
    },
  });
}
