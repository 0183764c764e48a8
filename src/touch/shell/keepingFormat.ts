/** Fills the placeholders {0}, {1} … of a text. Those without a value stay, so that a later call can fill them. */
export const keepingFormat = (text = '', ...values: unknown[]): string =>
  text.replace(/\{\s*(\d+)\s*\}/g, (placeholder, index) =>
    Number(index) < values.length ? String(values[Number(index)]) : placeholder,
  );
