/** Fills the placeholders {0}, {1} … of a text. One without a value stays, for a later call to fill. */
export const keepingFormat = (text = '', ...values: unknown[]): string =>
  text.replace(/\{\s*(\d+)\s*\}/g, (placeholder, index) =>
    Number(index) < values.length ? String(values[Number(index)]) : placeholder,
  );
