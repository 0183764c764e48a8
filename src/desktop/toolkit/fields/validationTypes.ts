import type { TextField } from './textField';

export interface ValidationType {
  test(value: string, field: TextField): boolean;
  /** The message for a wrong value, unless the field has one of its own. */
  text: string;
}

/** The checks that text fields name as their `vtype`. Other code can add some. */
export const validationTypes: Record<string, ValidationType | undefined> = Object.create(null);
