import { isArray, isEmpty, isObject } from '../values/kinds';
import type { Fields } from './storeRecord';

/** The records of a view, and the server's information about them. Either may be the empty text. */
export interface ListValue<Row = Fields> {
  ALL_RECORDS?: Row[] | '';
  ADDITIONAL_DATA?: Fields | '';
  TOTAL_COUNT?: number | string;
}

/** The server's answer to every request for a view's records. */
export interface ListAnswer<Row = Fields> {
  response: { value: ListValue<Row> };
}

export interface ListContent<Row = Fields> {
  records: Row[];
  additionalData: Fields;
}

/** The paths at which a store's reader finds the parts of an answer. */
export const listPaths = {
  root: 'response.value.ALL_RECORDS',
  totalProperty: 'response.value.TOTAL_COUNT',
  additionalData: 'response.value.ADDITIONAL_DATA',
};

export const uniqueColumnPath = `${listPaths.additionalData}.UNIQUE_COLUMN`;

/**
 * Returns the records that stand in place of a list, if any. A server may send a single one as it is, and the empty text
 * or null for none.
 */
export function recordsIn(given: unknown): unknown[] | undefined {
  if (isArray(given)) return given;
  if (given === '' || given === null) return [];
  return isObject(given) && !isEmpty(given) ? [given] : undefined;
}

/** Returns the value itself and not a copy, since business code may change it before it is read. */
export function listValueIn<Row = Fields>(answer: unknown): ListValue<Row> {
  const value = (answer as Partial<ListAnswer<Row>> | undefined)?.response?.value ?? {};
  if (isObject(value.ALL_RECORDS)) value.ALL_RECORDS = recordsIn(value.ALL_RECORDS) as Row[];
  return value;
}

export const readListValue = <Row>(value: ListValue<Row>): ListContent<Row> => ({
  records: value.ALL_RECORDS || [],
  additionalData: value.ADDITIONAL_DATA || {},
});

/** Returns the number of records on all pages. */
export const totalOf = (value: ListValue<unknown>): number => Number(value.TOTAL_COUNT) || 0;

export const readListAnswer = <Row = Fields>(answer: unknown): ListContent<Row> =>
  readListValue(listValueIn<Row>(answer));

/** Returns records in the form in which the server sends them, for business code and templates. */
export const toListValue = <Row>(
  { records, additionalData }: Partial<ListContent<Row>>,
  total?: number,
): ListValue<Row> => ({
  ALL_RECORDS: records,
  ADDITIONAL_DATA: additionalData,
  ...(total !== undefined && { TOTAL_COUNT: total }),
});
