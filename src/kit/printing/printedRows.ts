import { ajax } from '#core/server/ajax';
import type { RequestParams } from '#core/server/requestConfig';
import { type ListContent, listValueIn, readListValue } from '#core/store/listAnswer';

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
