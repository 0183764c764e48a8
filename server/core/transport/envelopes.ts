import { marks } from './marks';

export const header = { HEADER_VALUE: { TXN_PROCESS_DATE_TIME: marks.now } };

export const listAnswer = (records: object[], total: number, additionalData?: object) => ({
  ...header,
  response: {
    value: {
      ALL_RECORDS: records,
      TOTAL_COUNT: total,
      ADDITIONAL_DATA: {
        // The total is a string, because row templates compare it with "0".
        TOTAL_NUM_RECORDS: String(total),
        LAST_UPDATED_DT_TM: marks.now,
        ...additionalData,
      },
    },
  },
});

/** The result of an operation on a widget is in the first record. */
export const recordAnswer = (record: object) => listAnswer([record], 1);

export const fatalError = (message: string, requestId: string) => ({
  JSON_MAP: { response: { FATAL_ERROR: message, REQUEST_ID: requestId } },
});
