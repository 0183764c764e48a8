import { dayIn } from '../../core/indiaTime';

/** Returns the text that a record's value counts as: an amount as its value, a buyer as the name. */
export function textOf(value: unknown): string {
  if (value === undefined || value === null) return '';
  if (typeof value !== 'object') return String(value);
  const { value: amount, name } = value as { value?: unknown; name?: unknown };
  return String(amount ?? name ?? '');
}

/** Returns NaN for any text that is not a plain number, the empty one included. */
export const numberOf = (text: string): number =>
  /^-?(\d+(\.\d*)?|\.\d+)$/.test(text) ? Number(text) : Number.NaN;

/** Parses `DD/MM/YYYY` or an ISO time, in India unless it names a zone. Returns NaN on failure. */
export function momentOf(text: string): number {
  const iso = text.replace(/^(\d\d)\/(\d\d)\/(\d{4}) ?/, '$3-$2-$1T');
  const parts = /^(\d{4}-\d\d-\d\d)(?:T(\d\d:\d\d(?::[\d.]+)?)?(Z|[+-]\d\d:\d\d)?)?$/.exec(iso);
  if (!parts) return Number.NaN;
  const [, day, time = '00:00', zone = '+05:30'] = parts;
  return Date.parse(`${day}T${time}${zone}`);
}

/** Returns India's day as `YYYY-MM-DD`, which compares as text, or "" when the text is no date. */
export function dayOf(text: string): string {
  const moment = momentOf(text);
  return Number.isNaN(moment) ? '' : dayIn(new Date(moment));
}
