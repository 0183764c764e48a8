import type { RequestParams } from '#core/server/requestConfig';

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
