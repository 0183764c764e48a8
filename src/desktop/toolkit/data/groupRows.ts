import type { Row } from './row';

/** Returns the rows with the same text in a field together. Rows without a value have the empty text. */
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
