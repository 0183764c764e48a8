import { ajax } from '#core/server/ajax';
import type { RequestParams } from '#core/server/requestConfig';
import { type ListContent, listValueIn, readListValue } from '#core/store/listAnswer';

/** This action already asks for all rows, with fields of its own. */
const drillDownAction = 'DRILL_DOWN_INVST_SMY';

/**
 * Changes a list's own request for a page of rows, or for its groups, into one for all rows that are
 * printed.
 */
export function printRequest(request: RequestParams): RequestParams {
  const { DATA_REQ_TYPE, GROUP_FILTERS, ...others } = request;
  return {
    ...others,
    start: 0,
    limit: 1000,
    INPUT_ACTION: request.INPUT_ACTION === drillDownAction ? request.INPUT_ACTION : 'PRINT_ACTION',
  };
}

/** Resolves with the rows, and rejects when there is no such answer. */
export const loadRows = (params: RequestParams): Promise<ListContent> =>
  new Promise((resolve, reject) => {
    ajax({
      params: { ...params },
      // The caller says what went wrong, where the user is looking.
      failureMessage: false,
      complete(answer) {
        const value = listValueIn(answer);
        if (value.ALL_RECORDS === undefined) reject(new Error('There are no rows to print.'));
        else resolve(readListValue(value));
      },
    });
  });
