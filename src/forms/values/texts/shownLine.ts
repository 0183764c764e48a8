import { unfilled } from '../numbers/plainAmount';

const digitTypes = ['NUMBER', 'NUMERIC'];

/** Returns a stored text as a field of its type shows it. In one for digits, a server's whole numbers may have decimals. */
export function shownLine(stored: unknown, type = ''): string {
  const text = String(stored ?? '');
  return digitTypes.includes(type.trim().toUpperCase()) ? unfilled(text) : text;
}
