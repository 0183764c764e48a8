import { decode } from '#core/values/encoding';
import type { RecordRequest } from '#metadata/cache/recordLoader';
import { type Answer, request } from '../../toolkit/requests/request';

/**
 * Sends a request for a record, and first passes on whatever has come. After a failure the listeners of all requests
 * show a dialog, and leave only the last callback.
 */
export function sendForRecord(
  { params, success, failure }: RecordRequest,
  noteAnswer?: (answer: Answer) => void,
): void {
  let record: unknown;
  request({
    params,
    mustHave: 'response',
    success(answer) {
      noteAnswer?.(answer);
      record = decode(answer.responseText);
      success?.(record);
    },
    callback(answer) {
      if (record !== undefined) return;
      noteAnswer?.(answer);
      failure?.();
    },
  });
}
