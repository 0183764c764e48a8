import { dayIn } from '../../core/indiaTime';

/** Returns a value as text: for an amount its value, and for a buyer the name. */
export function textOf(value: unknown): string {
  if (value === undefined || value === null) return '';
  if (typeof value !== 'object') return String(value);
  const { value: amount, name } = value as { value?: unknown; name?: unknown };
  return String(amount ?? name ?? '');
}

/** Returns NaN for any text that is not a plain number, also for an empty one. */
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

/** Parses a month such as `Aug 2025`, as charts name it. Returns NaN on failure. */
export const monthOf = (text: string): number =>
  /^[A-Z][a-z]{2} \d{4}$/.test(text) ? Date.parse(`1 ${text} UTC`) : Number.NaN;

/** Returns the date in India as `YYYY-MM-DD`, which compares as text, or "" if the text is no date. */
export function dayOf(text: string): string {
  const moment = momentOf(text);
  return Number.isNaN(moment) ? '' : dayIn(new Date(moment));
}
