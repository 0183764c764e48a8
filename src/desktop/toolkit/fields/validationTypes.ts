import type { TextField } from './textField';

export interface ValidationType {
  test(value: string, field: TextField): boolean;
  /** Is shown for a value that fails, unless the field has a text of its own. */
  text: string;
}

/** Text fields name one of these as their `vtype`. Whoever needs another type adds it. */
export const validationTypes: Record<string, ValidationType | undefined> = Object.create(null);
