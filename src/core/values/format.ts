/** Fills the placeholders {0}, {1} … of a text; a missing value leaves nothing behind. */
export const format = (text = '', ...values: unknown[]): string =>
  text.replace(/\{\s*(\d+)\s*\}/g, (_, position) => String(values[position] ?? ''));
