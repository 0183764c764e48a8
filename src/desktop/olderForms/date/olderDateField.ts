import { datePreferences } from '#core/dates/datePreferences';
import { publish } from '#core/registries/publish';
import { format } from '#core/values/format';
import { isArray, isDate, isString } from '#core/values/kinds';
import { givenDay } from '#forms/values/dates/givenDays';
import { storedDate } from '#forms/values/dates/typedDate';
import { convertDateValueToUserPreferedFmt } from '#workspace/utilities/dates';
import { type HolidayGuard, holidayGuard } from '../../fields/date/holidayDialog';
import { registerType } from '../../toolkit/base/component';
import { DateField, type DateFieldSettings } from '../../toolkit/dates/dateField';
import { olderField } from '../base/olderField';

/**
 * A field for a day that the user picks. The form sends it as "05/03/2024", and code finds the field as "DATE_" and
 * its name.
 */
export class OlderDateField extends olderField(DateField, 'date') {
  declare private holidayGuard: HolidayGuard;

  /** The `disabledDates` are holidays in the format of the server: day, month and year. */
  constructor(settings?: DateFieldSettings) {
    super(settings);
  }

  override initComponent(): void {
    const { disabledDates } = this;
    this.editable = false;
    this.format = datePreferences.getDateFormat();
    if (isArray(disabledDates)) {
      this.disabledDates = disabledDates.map(convertDateValueToUserPreferedFmt) as string[];
    }
    this.holidayGuard = holidayGuard(this, () => this.setValue(''));
    this.own(this.holidayGuard.close);
    super.initComponent();
    this.id = `DATE_${this.id}`;
  }

  /** Sets a day. A text has to be in the user's format, and a holiday is refused. */
  override setValue(value: unknown): this {
    super.setValue(value);
    if (isString(value)) this.holidayGuard.check(this.plainLabel);
    return this;
  }

  /** Reads a date of the server, which has the day first, whatever the user's format is. */
  override loadValue(value: unknown): void {
    this.setValue(givenDay(value) ?? value);
  }

  override getPrintData(): Record<string, unknown> {
    return { [this.plainLabel]: this.getText() };
  }

  override getSubmitValue(): string {
    const day = this.getValue();
    return isDate(day) ? storedDate(day) : '';
  }

  /** The message names the field in place of the refused text. */
  protected override getInvalidText(): string {
    return format(super.getInvalidText(), this.fieldLabel, this.format);
  }
}

registerType('quorvel-datefield', OlderDateField);
publish('vq.formelement.DateField', OlderDateField);
