import type { Row } from './row';

/** Groups rows by the text in a field. For rows without a value, that is an empty text. */
export function groupRows(rows: Row[], field: string): Map<string, Row[]> {
  const groups = new Map<string, Row[]>();
  for (const row of rows) {
    const text = String(row.get(field) ?? '');
    const members = groups.get(text);
    if (members) members.push(row);
    else groups.set(text, [row]);
  }
  return groups;
}
