import { givenDay } from '#forms/values/dates/givenDays';
import { DateField } from '../../toolkit/dates/dateField';
import { olderField } from '../base/olderField';

/** Makes the field of an older form that holds a day. */
export function olderDate(kind: 'date' | 'staticDate') {
  return class OlderDate extends olderField(DateField, kind) {
    /** A server writes the day first, whatever the user's format is. */
    override loadValue(value: unknown): void {
      this.setValue(givenDay(value) ?? value);
    }

    override getPrintData(): Record<string, unknown> {
      return { [this.plainLabel]: this.getText() };
    }
  };
}
