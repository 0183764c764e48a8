import { amountToEdit } from '#forms/values/numbers/plainAmount';
import type { Field } from '../../toolkit/fields/field';

interface FormattedField extends Pick<Field, 'hasFocus' | 'takesInput'> {
  /** Returns the number as it stands while the user is elsewhere. */
  formatNumber(plain: string): string;
}

/** Returns the text of a number in a field. Group separators would stand in the way of new digits. */
export const numberText = (field: FormattedField, plain: string): string =>
  field.hasFocus && field.takesInput() ? amountToEdit(plain) : field.formatNumber(plain);
