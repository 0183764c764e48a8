import { datePreferences } from '#core/dates/datePreferences';
import { formatDate } from '#core/dates/dateText';
import { readDay } from '#core/dates/typedDates';
import type { Listener } from '#core/events/observable';
import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
import { isDate } from '#core/values/kinds';
import { midnightOf } from '#forms/values/dates/dayLimits';
import { type DayMarks, type DayRules, refusalText } from '#kit/views/pickerDays';
import { registerType } from '../base/component';
import { TextField, type TextFieldSettings } from '../fields/textField';
import { Menu } from '../menu/menu';
import { DatePicker } from './datePicker';

export interface DateFieldSettings extends TextFieldSettings, Partial<DayRules>, DayMarks {
  /**
   * Handlers for the events of the menu with the picker: "select" (picker, day), "show" and "hide". They run on the
   * field. One for "select" replaces the field's own.
   */
  menuListeners?: Record<string, Listener>;
}

/** A field for a day that the user types or picks. Its value is midnight of that day, or an empty text. */
export class DateField extends TextField implements DayRules, DayMarks {
  declare format: string;
  minValue?: Date;
  minText?: string;
  maxValue?: Date;
  maxText?: string;
  disabledDays?: DayRules['disabledDays'];
  disabledDaysText?: string;
  disabledDates?: DayRules['disabledDates'];
  disabledDatesText?: string;
  markNationalHolidays?: boolean;
  holidayList?: DayMarks['holidayList'];
  parsedHolidayDates?: DayMarks['parsedHolidayDates'];
  nationalHolidaysCls?: string;
  weekEndList?: string;
  weedEndText?: string;
  weekEndCls?: string;
  menuListeners?: Record<string, Listener>;

  /** The next two are made when the picker first opens. */
  menu?: Menu;
  picker?: DatePicker;

  constructor(settings?: DateFieldSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return {
      ...super.derive(settings),
      format: datePreferences.getDateFormat(),
      triggerIcon: 'flaticon-calendar',
    };
  }

  override initEvents(): void {
    super.initEvents();
    this.trigger.ariaHasPopup = 'dialog';
    this.trigger.ariaExpanded = 'false';
    this.listen(this.input, 'keydown', (event) => {
      if (event.key !== 'ArrowDown') return;
      event.preventDefault();
      this.trigger.click();
    });
  }

  override getValue(): unknown {
    return this.readValue(this.value) ?? '';
  }

  /** A text that is no date stays as it was typed. */
  protected override triggerBlur(): void {
    const day = this.getValue();
    if (day || this.isBlank(this.getText())) this.setValue(day);
    this.menu?.hide();
  }

  /** Opens the picker, or closes it again. */
  override onTriggerClick(): void {
    if (!this.takesInput()) return;
    const menu = this.menu ?? this.createMenu();
    if (!menu.hidden) {
      menu.hide();
      return;
    }
    this.picker?.setValue((this.getValue() || new Date()) as Date);
    menu.showAt(this.element);
  }

  /** Runs on the field when the user has picked a day. */
  onSelect(_picker: DatePicker, day: Date): void {
    this.setValue(day);
    this.fireEvent('select', this, day);
  }

  /** Runs when the user presses Clear in the picker. */
  clearDate(field: DateField): void {
    field.setValue('');
    field.fireEvent('clear', field);
  }

  override getErrors(value: unknown): string[] {
    const errors = super.getErrors(value);
    if (errors.length || this.isBlank(value)) return errors;
    const fault = this.dayFault(value);
    return fault === undefined ? [] : [fault];
  }

  /** Returns a message if a text is no date, or one that can't be chosen. */
  protected dayFault(text: unknown): string | undefined {
    const day = this.readValue(text);
    return day ? refusalText(day, this) : format(this.getInvalidText(), text, this.format);
  }

  protected override getInvalidText(): string {
    return this.invalidText ?? frameworkText('ERR_INVALID_DATE', 'Enter a valid date.');
  }

  protected override writeValue(value: unknown): string {
    const day = this.readValue(value);
    return day ? formatDate(day, this.format) : '';
  }

  protected override onInput(): void {
    this.menu?.hide();
    super.onInput();
  }

  protected override showReadOnly(): void {
    this.menu?.hide();
    super.showReadOnly();
  }

  /** An invalid date, which code may pass, counts as none. */
  private readValue(value: unknown): Date | undefined {
    if (!isDate(value)) return readDay(String(value ?? ''), this.format);
    return Number.isNaN(value.getTime()) ? undefined : midnightOf(value);
  }

  private createMenu(): Menu {
    const picker = new DatePicker({
      field: this,
      clearFn: () => this.takeEdit(() => this.clearDate(this)),
    });
    const menu = new Menu({
      keys: false,
      items: [picker],
      listeners: { select: this.onSelect, ...this.menuListeners },
      scope: this,
    });
    menu.on('render', () => this.watchFocus(menu.element));
    for (const event of ['show', 'hide']) {
      menu.on(event, () => {
        this.trigger.ariaExpanded = String(!menu.hidden);
      });
    }
    picker.on('select', (_: DatePicker, day: Date) => {
      this.takeEdit(() => menu.fireEvent('select', picker, day));
    });
    this.own(() => menu.destroy());
    Object.assign(this, { menu, picker });
    return menu;
  }

  /** A choice in the picker is reported as a change when the user leaves the field. */
  protected override takeEdit(edit: () => void): void {
    super.takeEdit(edit);
    this.menu?.hide();
  }
}

registerType('datefield', DateField);
