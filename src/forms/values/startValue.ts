import { isEmpty } from '#core/values/kinds';

/** Returns the value that a field starts with. The item's own counts only while the model has none. */
export const startValue = (stored: unknown, own: unknown): unknown =>
  [stored, own].find((value) => !isEmpty(value)) ?? '';
