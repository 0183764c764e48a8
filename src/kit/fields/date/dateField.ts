import { datePreferences } from '#core/dates/datePreferences';
import { formatDate } from '#core/dates/dateText';
import { requestFormat } from '#core/dates/typedDates';
import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
import { isArray, isEmpty, isString } from '#core/values/kinds';
import type { OptionRow } from '#forms/contract/definition';
import { VFEC } from '#forms/formEvents';
import { type Calendar, calendarOf, invalidDateMessage } from '#forms/values/dates/calendar';
import { givenDay } from '#forms/values/dates/givenDays';
import { dayOfNative, nativeDate, nativeDates, nativeFormat } from '#forms/values/dates/nativeDate';
import { storedDate } from '#forms/values/dates/typedDate';
import { convertStringToDateObject } from '#workspace/utilities/dates';
import { element } from '../../document/element';
import { listen } from '../../document/listen';
import { Field } from '../base/field';
import { fieldBinding } from '../binding';
import { DateBox } from './dateBox';
import './date.css';

/** The handler of a pick runs when the calendar has gone. */
const selectDelay = 100;

/** The field tells whatever shows the days to the user. */
export type OpenCalendar = Pick<DateBox, 'refresh' | 'close'>;

/** Stands for what the user has begun to enter, and that is no date yet. */
const unfinished = 'unfinished';

/** Takes a date that the user picks in a calendar, or in the device's own date input. */
export class DateField extends Field {
  /** The device's own input serves instead of the calendar. */
  nativeDateField?: boolean;
  jqm_datePicker_mode?: string;
  /** Shows the date in this pattern, in percent codes, and not in the user's own. */
  datePickerView?: string;
  /** Business code may bound the dates. Otherwise the item's additional data does. */
  minValueDate?: unknown;
  maxValueDate?: unknown;
  additionalMinValue?: unknown;
  additionalMaxValue?: unknown;
  disableDates?: unknown;
  /** These are written as a native input has them. */
  disabledDates?: string[];
  addData?: OptionRow[];
  private dateBox?: OpenCalendar;
  /** Holds the last text of a native input that was shown or refused. */
  declare private knownEntry: string;

  protected override build(): void {
    const { config } = this;
    this.nativeDateField ??=
      fieldBinding().usesNativeDates || this.jqm_datePicker_mode === 'native';
    this.minValueDate ||= config.minValue;
    this.maxValueDate ||= config.maxValue;
    if (!isEmpty(this.disableDates)) this.disabledDates = nativeDates([this.disableDates].flat());
    this.createDateField();
    this.setMinValue(this.minValueDate);
    this.setMaxValue(this.maxValueDate);
    this.rePopulateAdditionaldata(this.addData ?? []);
  }

  createDateField(): void {
    const type = this.nativeDateField ? 'date' : 'text';
    const input = this.createControl('input', { class: 'wux-textbox', type, autocomplete: 'off' });
    const box = element('div', { class: 'vq-field__box vq-date' }, input);
    this.wrapper.append(this.createLabel(), box);
    if (this.nativeDateField) listen(this, input, 'change', () => this.judgeEntry());
    else {
      box.append(
        element('span', { class: 'vq-date__sign flaticon-calendar', 'aria-hidden': 'true' }),
      );
      this.dateBox = this.createDateBox();
    }
    listen(this, input, 'focus', () => this.findLastFocussedField());
    listen(this, input, 'blur', () => this.leave());
  }

  /** The model and the server have dates in this form. */
  get submitDateFormat(): string {
    return requestFormat;
  }

  /** Returns the stored date. What is no date stays as it is. */
  override getValue(): unknown {
    return this.value ?? '';
  }

  /** With true the date counts as picked: it is stored, and the form hears of it. */
  override setValue(value: unknown, isPicked = false): void {
    super.setValue(value, isPicked);
    if (!isPicked || this.isBlank(value)) return;
    const tell = this.whileAlive(() => this.raiseFormEvent(VFEC.AFTER_SELECT, value));
    setTimeout(tell, selectDelay);
  }

  override isBeingEdited(): boolean {
    return this.nativeDateField === true && this.entry !== this.knownEntry;
  }

  override takeEdit(): void {
    const { entry } = this;
    if (!this.isBeingEdited()) return;
    if (this.judgeEntry()) super.setValue(this.nativeToDefault(entry) ?? '', true);
  }

  override showState(): void {
    super.showState();
    if (this.isDisabled()) this.dateBox?.close();
  }

  setMinValue(given: unknown): void {
    this.setBound('min', given);
  }

  setMaxValue(given: unknown): void {
    this.setBound('max', given);
  }

  setDisabledDates(dates: unknown): void {
    this.disabledDates = nativeDates(isArray(dates) ? dates : []);
    this.refreshDateBox();
  }

  /** Takes the bounds and disabled dates that came with the form, unless code has given others. */
  rePopulateAdditionaldata(rows: OptionRow[]): void {
    const disabled = this.populateAddData(rows, 'DISABLED_DATES');
    if (!this.disabledDates && disabled.length > 0) this.setDisabledDates(disabled);
    const [latest] = this.populateAddData(rows, 'MAX_DATE');
    if (isEmpty(this.maxValueDate) && latest) {
      this.additionalMaxValue = latest;
      this.setMaxValue(latest);
    }
    const [earliest] = this.populateAddData(rows, 'MIN_DATE');
    if (isEmpty(this.minValueDate) && earliest) {
      this.additionalMinValue = earliest;
      this.setMinValue(earliest);
    }
  }

  populateAddData(rows: OptionRow[], key: string): unknown[] {
    return rows.filter(({ rawKey }) => rawKey === key).map(({ rawValue }) => rawValue);
  }

  refreshDateBox(): void {
    this.dateBox?.refresh();
  }

  /** Marks the field with what a calendar says about its date. */
  validateDate(notice: string): void {
    this.markInvalid(`${this.itemId} ${notice}`);
  }

  // Scripts read and write dates through these.

  nativeToDefault(native: string): string | undefined {
    const day = dayOfNative(native);
    return day && storedDate(day);
  }

  defaultToNative(stored: string): string {
    return stored.split('/').reverse().join('-');
  }

  convertStringToDateObject(stored: unknown): unknown {
    return convertStringToDateObject(stored);
  }

  /** Returns the moment at which the day starts. */
  convertStringToDateObjectWithoutTime(stored: unknown): unknown {
    if (!isString(stored) || !stored) return stored;
    const [day = Number.NaN, month = Number.NaN, year = Number.NaN] = stored.split('/').map(Number);
    return new Date(year, month - 1, day).getTime();
  }

  protected get input(): HTMLInputElement {
    return this.getControl() as HTMLInputElement;
  }

  protected override showValue(value: unknown): void {
    const day = givenDay(value);
    this.input.value = day ? formatDate(day, this.pattern) : String(value ?? '');
    this.knownEntry = this.entry;
    this.refreshDateBox();
  }

  protected override faultOf(value: unknown): string | undefined {
    const day = givenDay(value);
    if (!day) return invalidDateMessage();
    const { earliest, latest, marksOf } = this.days;
    const { min, max } = this.input;
    if (this.nativeDateField && latest && day > latest) {
      return format(frameworkText('ERR_LATEST_DATE', 'Please select date lesser than {0}'), max);
    }
    if (this.nativeDateField && earliest && day < earliest) {
      return format(frameworkText('ERR_EARLIEST_DATE', 'Please select date greater than {0}'), min);
    }
    return marksOf(day).isDisabled ? invalidDateMessage() : undefined;
  }

  protected get pattern(): string {
    if (this.nativeDateField) return nativeFormat;
    return this.datePickerView?.replaceAll('%', '') || datePreferences.getDateFormat();
  }

  /** The input's own attributes hold the bounds, where scripts find them. */
  protected get days(): Calendar {
    const { min, max } = this.input;
    return calendarOf({
      minValue: dayOfNative(min),
      maxValue: dayOfNative(max),
      disabledDates: this.disabledDates?.map(dayOfNative),
    });
  }

  private get entry(): string {
    const { value, validity } = this.input;
    return validity.badInput ? unfinished : value;
  }

  protected createDateBox(): OpenCalendar {
    return new DateBox(this, this.input, this.pattern, {
      days: () => this.days,
      chosen: () => givenDay(this.value),
      onPick: (day) => this.setValue(storedDate(day), true),
      onClear: () => this.clearDate(),
    });
  }

  /** A calendar may close first, so the check at the end has still seen the old date. */
  protected clearDate(): void {
    super.setValue('', true);
    this.raiseFormEvent(VFEC.DATE_CLEAR, '');
    if (!this.hasEnded) this.validate();
  }

  /** The calendar also closes when the field is locked, which the user could not mend. */
  protected leave(): void {
    globalThis.focusEle = null;
    if (!this.isDisabled()) this.validate();
  }

  /** An empty text takes the bound away. What names no day changes nothing. */
  private setBound(name: 'min' | 'max', given: unknown): void {
    const day = givenDay(given);
    if (!day && !isEmpty(given)) return;
    this.input[name] = day ? nativeDate(day) : '';
    this.refreshDateBox();
  }

  /** Keeps a date out of the model that lies outside the bounds, or is not whole. */
  private judgeEntry(): boolean {
    const { entry } = this;
    const fault = entry === '' ? undefined : this.faultOf(this.nativeToDefault(entry));
    if (fault === undefined) {
      this.clearInvalid();
      return true;
    }
    this.knownEntry = entry;
    this.fieldValue.refuse(fault);
    return false;
  }
}
