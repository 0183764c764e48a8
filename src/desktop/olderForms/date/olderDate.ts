import { givenDay } from '#forms/values/dates/givenDays';
import { DateField } from '../../toolkit/dates/dateField';
import { olderField } from '../base/olderField';

/** Makes the class of a field for a day in an older form. */
export function olderDate(kind: 'date' | 'staticDate') {
  return class OlderDate extends olderField(DateField, kind) {
    /** Reads a date of the server, which has the day first, whatever the user's format is. */
    override loadValue(value: unknown): void {
      this.setValue(givenDay(value) ?? value);
    }

    override getPrintData(): Record<string, unknown> {
      return { [this.plainLabel]: this.getText() };
    }
  };
}
