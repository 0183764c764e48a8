import type { Field } from '#kit/fields/base/field';

/** Returns how many lines a text area shows, and how many characters fit into a line. */
export const areaSize = ({ config, NO_ROWS }: Field & { NO_ROWS?: number }) => ({
  cols: String(config.maxCharsPerLine || 40),
  rows: String(NO_ROWS || 8),
});
