/**
 * Replaces the placeholders {0}, {1} … of a text. The placeholder of a missing value is removed.
 */
export const format = (text = '', ...values: unknown[]): string =>
  text.replace(/\{\s*(\d+)\s*\}/g, (_, position) => String(values[position] ?? ''));
