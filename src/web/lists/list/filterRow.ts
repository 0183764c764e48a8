import { requestDate } from '#core/dates/typedDates';
import { isPlainAmount, usersStyle } from '#core/numbers/amountFormatter';
import { frameworkText } from '#core/texts/frameworkText';
import { readAmount } from '#forms/values/numbers/plainAmount';
import { element } from '#kit/document/element';
import { isNumeric } from '#kit/lists/cells';
import type { TableColumn } from '../table/tableColumns';
import type { FilterEntry } from './userFilters';
import './filterRow.css';

export interface ColumnFilter {
  dataIndex: string;
  /** The column has an input in the row of filters. */
  filterEnabled: boolean;
  type?: string;
}

export const filterInput = '.clmFilter';

/** A column without a type holds texts. */
export const columnFilter = ({ id, type, source }: TableColumn): ColumnFilter => ({
  dataIndex: id,
  filterEnabled: source.FLD_FILTER_ENABLE_IND === 'Y',
  type: type || 'string',
});

const createInput = ({ id, title }: TableColumn): HTMLInputElement =>
  element('input', {
    type: 'text',
    'data-action': 'filter',
    class: 'clmFilter',
    clmId: id,
    id: `${id}_FILTER`,
    'aria-label': title,
  });

/** Makes the row with an input for each column that can be filtered, and empty cells at its end. */
export const createFilterRow = (columns: TableColumn[], emptyCells: number): HTMLTableRowElement =>
  element(
    'tr',
    { class: 'web-table__filters' },
    ...columns.map((column) =>
      element(
        'td',
        { class: isNumeric(column.type) ? 'is-number' : undefined },
        ...(columnFilter(column).filterEnabled ? [createInput(column)] : []),
      ),
    ),
    ...Array.from({ length: emptyCells }, () => element('td')),
  );

type Filters = Record<string, ColumnFilter>;

const inputsIn = (row: Element): HTMLInputElement[] => [
  ...row.querySelectorAll<HTMLInputElement>(filterInput),
];

export const filterTexts = (row: Element): string =>
  inputsIn(row)
    .map(({ value }) => value)
    .join('\n');

/** Shows what `filterTexts` has returned. */
export function showFilterTexts(row: Element, texts: string): void {
  const values = texts.split('\n');
  for (const [index, input] of inputsIn(row).entries()) input.value = values[index] ?? '';
}

const columnOf = (input: Element): string => input.getAttribute('clmid') ?? '';

const takesNumbers = (type?: string) => type === 'int' || type === 'float';

/** Returns what the user has typed. An amount in the user's format is read as the server needs it. */
const textIn = ({ value }: HTMLInputElement, type?: string): string =>
  takesNumbers(type) ? readAmount(value) : value.trim();

/** Returns what the user has typed, in the order of the columns. */
export const typedFilters = (row: Element, filters: Filters): FilterEntry[] =>
  inputsIn(row).map((input) => {
    const columnId = columnOf(input);
    const columnType = filters[columnId]?.type;
    return { columnId, columnType, val: textIn(input, columnType) };
  });

/** Returns the message for a filter that does not fit the type of its column, or an empty text. */
function faultIn(text: string, type?: string): string {
  if (text === '') return '';
  if (type === 'date' && requestDate(text) === '') {
    return frameworkText('ERR_INVALID_DATE', 'Enter a valid date.');
  }
  const isWrongNumber = takesNumbers(type) && !isPlainAmount(text);
  return isWrongNumber ? frameworkText('ERR_INVALID_AMOUNT', 'Enter a number.') : '';
}

/** Marks the filters that don't fit the types of their columns, and returns the first of them. */
export function markWrongFilters(row: Element, filters: Filters): HTMLInputElement | undefined {
  const inputs = inputsIn(row);
  for (const input of inputs) {
    const type = filters[columnOf(input)]?.type;
    input.title = faultIn(textIn(input, type), type);
    input.ariaInvalid = input.title ? 'true' : null;
  }
  return inputs.find(({ ariaInvalid }) => ariaInvalid);
}

/** Returns whether a filter takes the key that was pressed in it. A column of numbers takes no letters. */
export function takesKey(
  { currentTarget, which, charCode }: JQuery.TriggeredEvent,
  filters: Filters,
): boolean {
  const type = filters[columnOf(currentTarget)]?.type;
  const backspaceAndStop = [8, 46];
  const key = String.fromCharCode(charCode ?? 0);
  return (
    !takesNumbers(type) ||
    backspaceAndStop.includes(which ?? 0) ||
    /\d/.test(key) ||
    key === usersStyle().decimalSeparator
  );
}
