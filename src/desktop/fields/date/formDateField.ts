import { readDay } from '#core/dates/typedDates';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { isArray, isDate } from '#core/values/kinds';
import { type CheckRules, judge, rulesWith, type Verdict } from '#forms/checks/judge';
import type { OptionRow } from '#forms/contract/definition';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import { isInRow } from '#forms/model/modelData';
import { holidaysOf } from '#forms/values/dates/calendar';
import { type GivenHoliday, givenDay, givenHolidays } from '#forms/values/dates/givenDays';
import { storedDate } from '#forms/values/dates/typedDate';
import { screenViewData } from '#forms/values/texts/shownText';
import { preferences } from '#metadata/preferences/preferences';
import { convertDateValueToUserPreferedFmt } from '#workspace/utilities/dates';
import { registerType } from '../../toolkit/base/component';
import { DateField } from '../../toolkit/dates/dateField';
import type { DatePicker } from '../../toolkit/dates/datePicker';
import { formField } from '../base/formField';
import { type HolidayGuard, holidayGuard } from './holidayDialog';

/** Business code may give the bounds, as dates or as the model holds them. */
interface DateItem extends ItemConfig {
  minValueDate?: unknown;
  maxValueDate?: unknown;
}

/** The handler of a pick finds the new date in the model, and the calendar closed. */
const selectDelay = 50;

/** Anything that names no day stays as it is, so that the user sees it and the check finds it. */
const dayOrText = (stored: unknown): unknown => givenDay(stored) ?? String(stored ?? '');

/** Takes a date that is typed in the user's format, or picked. The model holds it as "05/03/2024". */
export class FormDateField extends formField(DateField) {
  addData?: OptionRow[];
  minValueDate?: unknown;
  maxValueDate?: unknown;
  declare holidayDatesText: string;
  /** With true, a stored text that names no date is marked from the start. */
  handleError?: boolean;
  declare private holidayGuard: HolidayGuard;

  protected override derive(settings: object): object {
    return { ...super.derive(settings), holidayDatesText: frameworkText('LBL_HOLIDAY', 'Holiday') };
  }

  override settingsOf(item: DateItem) {
    const { minValueDate, maxValueDate, minValue, maxValue, highlightHolidaysInd } = item;
    return {
      ...super.settingsOf(item),
      minValueDate: minValueDate || minValue,
      maxValueDate: maxValueDate || maxValue,
      minValue: undefined,
      maxValue: undefined,
      markNationalHolidays: highlightHolidaysInd === 'Y',
      weekEndList: preferences.getWeekEndList(),
    };
  }

  override initComponent(): void {
    this.holidayGuard = holidayGuard(this, () => this.setValue('', true));
    this.own(this.holidayGuard.close);
    super.initComponent();
    this.value = dayOrText(this.value);
    this.rePopulateAdditionaldata(this.addData || []);
  }

  override afterRender(): void {
    super.afterRender();
    const isNoDate = this.getText() !== '' && !this.plainValue;
    if (this.handleError && isNoDate) this.markInvalid(this.getInvalidText());
    this.holidayGuard.check(this.fieldLabel ?? '');
  }

  /** The model follows each key. It holds the empty text until the typed one names a day. */
  override initEvents(): void {
    super.initEvents();
    const { input } = this;
    // A key that was pressed elsewhere, such as in the calendar, has only brought the user here.
    const pressed = new Set<string>();
    this.listen(input, 'focus', () => pressed.clear());
    this.listen(input, 'keydown', ({ code }) => pressed.add(code));
    this.listen(input, 'keyup', ({ code }) => {
      if (pressed.delete(code) && this.takesInput()) this.syncModelData(true);
    });
  }

  override get storesOnLeaving(): boolean {
    return isInRow(this.address);
  }

  override get plainValue(): string {
    const day = this.getValue();
    return isDate(day) ? storedDate(day) : '';
  }

  /**
   * A script may set another day on the field itself, and the form has to go out with it. That is no entry of the user's,
   * and a text that names no day stays on show.
   */
  override setValue(value: unknown, updatesModel?: boolean): this {
    const { plainValue, rendered, isEdited } = this;
    super.setValue(value, updatesModel);
    const isOwn = updatesModel === undefined && rendered && !isEdited;
    if (isOwn && this.plainValue !== plainValue) {
      this.fieldValue.follow(this.plainValue);
      super.noteCodeValue();
    }
    return this;
  }

  override showValue(value: unknown): void {
    super.showValue(dayOrText(value));
  }

  override showGiven(value: unknown): void {
    super.showGiven(value);
    this.holidayGuard.check(this.fieldLabel ?? '');
  }

  /** The model holds a single value as it holds the user's. One that names no day empties the field. */
  override noteCodeValue(): void {
    const { fieldValue } = this;
    if (this.getText() && !givenDay(fieldValue.stored)) this.setFieldValue('');
    fieldValue.follow(this.plainValue);
    super.noteCodeValue();
  }

  override get tellsCodeValue(): boolean {
    return true;
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    const ownFault = (text: string) => this.dayFault(text);
    return judge(value, rulesWith(rules, { dataType: undefined, ownFault }));
  }

  override getScreenViewData(): unknown {
    const { plainValue, bundleKey } = this;
    return screenViewData(plainValue, { itemType: 'DATE', mode: 'edit', bundleKey });
  }

  override onSelect(picker: DatePicker, day: Date): void {
    super.onSelect(picker, day);
    this.later(selectDelay, () => this.raiseFormEvent(VFEC.AFTER_SELECT, this.plainValue));
  }

  override clearDate(): void {
    this.raiseFormEvent(VFEC.DATE_CLEAR, '');
    super.clearDate(this);
  }

  setMinValue(bound: unknown): void {
    this.minValue = this.readBound(bound);
    this.picker?.refresh();
  }

  setMaxValue(bound: unknown): void {
    this.maxValue = this.readBound(bound);
    this.picker?.refresh();
  }

  /** Takes days as the model holds them, or with true in the user's format. */
  setDisabledDates(days: unknown, textKey?: string, areShown = false): void {
    const given = isArray(days) ? days : [];
    this.disabledDates = (
      areShown ? given : given.map(convertDateValueToUserPreferedFmt)
    ) as string[];
    if (textKey) this.disabledDatesText = this.textOf(textKey);
    this.picker?.refresh();
  }

  setDisabledDatesText(textKey: string): void {
    this.disabledDatesText = this.textOf(textKey);
    this.picker?.refresh();
  }

  /** The calendar shows them only for an item that marks holidays. */
  setHolidayDates(holidays: GivenHoliday[]): void {
    this.holidayList = givenHolidays(isArray(holidays) ? holidays : [], this.holidayDatesText);
    this.parsedHolidayDates = [
      this.holidayList.map(({ date }) => date.getTime()),
      this.holidayList.map(({ text }) => text),
    ];
    this.picker?.refresh();
  }

  /** What business code or earlier data have set stays. */
  rePopulateAdditionaldata(rows: OptionRow[]): void {
    const valuesOf = (key: string) =>
      rows.flatMap(({ rawKey, rawValue }) => (rawKey === key ? rawValue : []));
    const disabled = valuesOf('DISABLED_DATES');
    if (!this.disabledDates && disabled.length) this.setDisabledDates(disabled);
    const holidays = holidaysOf({ addData: rows });
    if (!this.holidayList && holidays.length) {
      this.setHolidayDates(holidays.map(({ date, text }) => ({ date, description: text })));
    }
    this.minValueDate ||= valuesOf('MIN_DATE')[0];
    this.maxValueDate ||= valuesOf('MAX_DATE')[0];
    if (this.minValueDate) this.setMinValue(this.minValueDate);
    if (this.maxValueDate) this.setMaxValue(this.maxValueDate);
  }

  /** The user has chosen a day, so the form hears of it at once. */
  protected override takeEdit(edit: () => void): void {
    super.takeEdit(edit);
    this.tellChange();
  }

  protected override writeValue(value: unknown): string {
    return super.writeValue(value) || String(value ?? '');
  }

  private textOf(key: string): string {
    return frameworkText(`LBL_${key}`, key);
  }

  private readBound(bound: unknown): Date | undefined {
    return givenDay(bound) ?? readDay(String(bound ?? ''), this.format);
  }
}

registerType('wux-datefield', FormDateField);
publish('varnel.formElement.DateField', FormDateField);
