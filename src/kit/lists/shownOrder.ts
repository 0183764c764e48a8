import { isEmpty } from '#core/values/kinds';
import { isNumeric } from './cells';
import type { SortDirection } from './sorting';

export interface ShownOrder {
  /** The type of the column's values. */
  type?: string;
  direction: SortDirection;
}

const texts = new Intl.Collator(undefined, { numeric: true });

/** The server writes day, month and year, sometimes followed by the time. */
const serverDate = /^(\d{1,2})\/(\d{1,2})\/(\d{4})(.*)$/;

/** Returns undefined if there is no value to compare. */
function keyOf(type: string, value: unknown): string | number | undefined {
  if (isEmpty(value)) return undefined;
  const text = String(value).trim();
  if (isNumeric(type) || type === 'percentage') {
    const number = Number(text.replaceAll(',', ''));
    return Number.isNaN(number) ? undefined : number;
  }
  const [, day = '', month = '', year, time = ''] = serverDate.exec(text) ?? [];
  return type.startsWith('date') && year
    ? [year, month.padStart(2, '0'), day.padStart(2, '0'), time].join(' ')
    : text;
}

function compare(one: string | number, other: string | number): number {
  if (typeof one === 'number' && typeof other === 'number') return one - other;
  return texts.compare(String(one), String(other));
}

/**
 * Sorts rows by one of their values: amounts and dates by value, texts by the rules of the user's
 * language. Rows without the value come last.
 */
export function inShownOrder<Row>(
  rows: Row[],
  valueIn: (row: Row) => unknown,
  { type = '', direction }: ShownOrder,
): Row[] {
  const sign = direction === 'DESC' ? -1 : 1;
  return rows
    .map((row) => ({ row, key: keyOf(type.toLowerCase(), valueIn(row)) }))
    .sort(({ key: one }, { key: other }) => {
      if (one === undefined || other === undefined) {
        return Number(one === undefined) - Number(other === undefined);
      }
      return sign * compare(one, other);
    })
    .map(({ row }) => row);
}
