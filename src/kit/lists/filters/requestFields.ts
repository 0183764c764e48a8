import type { ColumnFilter } from './filterObject';
import type { ListFilters } from './filterState';

type Fields = Record<string, unknown>;

const countOf = ({ COLUMN_COUNT }: Fields): number =>
  Number.parseInt(String(COLUMN_COUNT), 10) || 0;

const numberIn = (name: string): number => Number(/^FILTER(\d+)_/.exec(name)?.[1] ?? 0);

/** Returns the number for one more filter in a request. */
const nextFilterNumber = (fields: Fields): number =>
  Math.max(countOf(fields), ...Object.keys(fields).map(numberIn)) + 1;

/** Puts the user's filters into a request, after those that business code has put there. */
export function addFilters(fields: Fields, state: ListFilters): void {
  Object.assign(fields, state.mergeFilterParams(nextFilterNumber(fields)));
}

/** Asks only for the records that have the text in a column, besides the filters that are there. */
export function addTextFilter(
  fields: Fields,
  { column, type, text }: { column: string; type?: string; text: string },
): void {
  const number = nextFilterNumber(fields);
  Object.assign(fields, {
    [`FILTER${number}_FIELD`]: column,
    [`FILTER${number}_CONSTRAINT`]: 'contains',
    [`FILTER${number}_VALUE_TXT`]: text,
    [`FILTER${number}_TYPE`]: type,
    COLUMN_COUNT: number,
    IS_FILTER_FORM: 'true',
  });
}

/** Makes the filters of business code the user's own, who then sees them and can remove them. */
export function takeFilters(fields: Fields, state: ListFilters): void {
  const count = countOf(fields);
  if (count === 0) return;
  const filters = Array.from({ length: count }, (): Fields => ({}));
  for (const [name, value] of Object.entries(fields)) {
    const filter = filters[numberIn(name) - 1];
    if (!filter) continue;
    const member = name.slice(name.indexOf('_'));
    filter[member === '_LABEL' ? '_badge_label' : member] = value;
    delete fields[name];
  }
  for (const filter of filters) state.doParams(filter as unknown as ColumnFilter);
  delete fields.COLUMN_COUNT;
  delete fields.IS_FILTER_FORM;
}
