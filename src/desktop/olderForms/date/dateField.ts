import { datePreferences } from '#core/dates/datePreferences';
import { publish } from '#core/registries/publish';
import { isArray, isDate, isString } from '#core/values/kinds';
import { storedDate } from '#forms/values/dates/typedDate';
import { convertDateValueToUserPreferedFmt } from '#workspace/utilities/dates';
import { type HolidayGuard, holidayGuard } from '../../fields/date/holidayDialog';
import { registerType } from '../../toolkit/base/component';
import type { DateFieldSettings } from '../../toolkit/dates/dateField';
import { olderDate } from './olderDate';

/** Takes a day that the user picks, and sends it as "05/03/2024". Code finds it as "DATE_" and its name. */
export class DateField extends olderDate('date') {
  declare private holidayGuard: HolidayGuard;

  /** The `disabledDates` are holidays, as a server writes them: day, month and year. */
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

  /** A text is in the user's format, and a holiday among them is refused. */
  override setValue(value: unknown): this {
    super.setValue(value);
    if (isString(value)) this.holidayGuard.check(this.plainLabel);
    return this;
  }

  override getSubmitValue(): string {
    const day = this.getValue();
    return isDate(day) ? storedDate(day) : '';
  }
}

registerType('quorvel-datefield', DateField);
publish('vq.formelement.DateField', DateField);
