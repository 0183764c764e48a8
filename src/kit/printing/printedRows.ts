import { ajax } from '#core/server/ajax';
import type { RequestParams } from '#core/server/requestConfig';
import { type ListContent, listValueIn, readListValue } from '#core/store/listAnswer';

/** This action already requests all rows, with fields of its own. */
const drillDownAction = 'DRILL_DOWN_INVST_SMY';

/** Turns a list's request for a page of rows, or for its groups, into one for all rows to print. */
export function printRequest(request: RequestParams): RequestParams {
  const { DATA_REQ_TYPE, GROUP_FILTERS, ...others } = request;
  return {
    ...others,
    start: 0,
    limit: 1000,
    INPUT_ACTION: request.INPUT_ACTION === drillDownAction ? request.INPUT_ACTION : 'PRINT_ACTION',
  };
}

/** Resolves with the rows. Rejects if the answer has none. */
export const loadRows = (params: RequestParams): Promise<ListContent> =>
  new Promise((resolve, reject) => {
    ajax({
      params: { ...params },
      // The caller tells the user of a failure, on the page that the user sees.
      failureMessage: false,
      complete(answer) {
        const value = listValueIn(answer);
        if (value.ALL_RECORDS === undefined) reject(new Error('There are no rows to print.'));
        else resolve(readListValue(value));
      },
    });
  });
