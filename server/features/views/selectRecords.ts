import { dayIn } from '../../core/indiaTime';
import { RequestFault } from '../../core/transport/requestFault';
import { CONSTRAINTS } from './constraints';
import { FilterFields } from './filterFields';
import { sortRecords } from './sortRecords';
import { textOf } from './values';

type Fields = Record<string, string>;

/**
 * Filters, sorts and cuts any records by the fields of a list request. Filters on the columns in `ownFilters` have
 * already been applied.
 */
export function selectRecords(
  records: object[],
  fields: Fields,
  now: Date,
  served: string[] = [],
): { records: object[]; total: number } {
  const today = dayIn(now);
  const tests = testsOf(fields, today).filter(({ field }) => !served.includes(field));
  for (const { field } of tests) checkField(records, field);
  const matching = records.filter((record) =>
    tests.every(({ field, holds }) => holds(textOf(record[field as keyof object]))),
  );
  const { sort = 'ALL', dir } = fields;
  const isSorted = sort !== '' && sort !== 'ALL';
  if (isSorted) checkField(records, sort);
  const sorted = isSorted ? sortRecords(matching, sort, dir === 'DESC') : matching;
  const start = wholeNumber(fields, 'start', 0);
  const limit = wholeNumber(fields, 'limit', matching.length);
  return { records: sorted.slice(start, start + limit), total: matching.length };
}

/** Returns the tests of the numbered column filters, and of the date filter when there is one. */
function testsOf(fields: Fields, today: string) {
  const tests = [];
  for (let number = 1; number <= wholeNumber(fields, 'COLUMN_COUNT', 0); number++) {
    tests.push(testFor(new FilterFields(fields, String(number)), today));
  }
  // The first day is "-1" in the range of all days, and missing while no range is chosen.
  const firstDay = fields.FILTER_DATE_VALUE_DATE || '-1';
  if (fields.FILTER_DATE_FIELD && firstDay !== '-1') {
    tests.push(testFor(new FilterFields(fields, '_DATE'), today));
  }
  return tests;
}

function testFor(filter: FilterFields, today: string) {
  const name = filter.text('CONSTRAINT');
  const constraint = CONSTRAINTS.get(name);
  if (!constraint) throw new RequestFault(`Unknown constraint "${name}"`);
  return { field: filter.text('FIELD'), holds: constraint(filter, today) };
}

/** A record may lack a field. But if no record has it, the name is wrong. */
function checkField(records: object[], field: string): void {
  if (records.length > 0 && !records.some((record) => Object.hasOwn(record, field))) {
    throw new RequestFault(`Unknown field "${field}"`);
  }
}

function wholeNumber(fields: Fields, name: string, otherwise: number): number {
  const text = fields[name];
  if (!text) return otherwise;
  if (!/^\d{1,9}$/.test(text)) throw new RequestFault(`${name} must be a whole number`);
  return Number(text);
}
