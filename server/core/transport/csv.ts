/** A number with its sign is no formula, and dashes alone stand for a missing value. */
const harmless = /^\s*([+-]?[\d.,]+%?|-+)\s*$/;

/** A spreadsheet leaves out blanks and control characters before the sign with which a formula begins. */
const formula = /^[\s\p{C}]*[=+\-@＝＋－＠]/u;

/** The apostrophe makes a text of what a spreadsheet would run. */
const asText = (cell: string) => (formula.test(cell) && !harmless.test(cell) ? `'${cell}` : cell);

/** Some spreadsheets also begin a new cell at a semicolon or a tab. */
const quoted = (cell: string) =>
  /[",;\t\r\n]/.test(cell) ? `"${cell.replaceAll('"', '""')}"` : cell;

/** Without this mark at its start, a spreadsheet reads "₹" in such a file as other letters. */
const encodingMark = '\ufeff';

/** Writes rows as a file that a spreadsheet opens. What people have written stays text there. */
export const csvFile = (rows: string[][]): string =>
  encodingMark +
  rows.map((row) => `${row.map((cell) => quoted(asText(cell))).join(',')}\r\n`).join('');
