import './wux-datefield.vqtpl';
import './dateField.css';
import { datePreferences } from '#core/dates/datePreferences';
import type { CheckRules, Verdict } from '#forms/checks/judge';
import type { Count } from '#forms/contract/definition';
import { calendarOf, invalidDateMessage, judgeDate } from '#forms/values/dates/calendar';
import {
  allowsDateTyping,
  dateText,
  dayOf,
  readTypedDate,
  storedDate,
} from '#forms/values/dates/typedDate';
import { screenViewData } from '#forms/values/texts/shownText';
import type { DatePicker } from '#kit/document/calendar/datePicker';
import { loadDatePicker } from '#kit/document/calendar/loadDatePicker';
import { whenEntered } from '#kit/document/forms/whenEntered';
import { listen } from '#kit/document/listen';
import { FormElements } from '../base/formElements';
import { registerField } from '../base/registerField';

const icon = '[data-item-id="vq-caladdon"]';

/** Takes a date that is typed in the user's pattern, or picked. The model holds "DD/MM/YYYY". */
export class DateField extends FormElements {
  /** Holds the user's pattern in the letters of the date library. */
  declare datePrefFormat: string;
  disabledDates?: unknown;
  disabledDatesText?: string;
  daysOfWeekDisabled?: Count[];
  showDatePickerOnFocus?: unknown;
  private picker?: DatePicker;

  override generateFieldSpecificEvents(): void {
    const { drawing, control } = this;
    this.getPrefrdDateFrmt();
    this.picker = undefined;
    loadDatePicker();
    this.followTyping({ refusalOf: () => this.refusal() });
    const open = () => this.withPicker((picker) => picker.open());
    const [input] = control;
    if (input && this.showDatePickerOnFocus === true) whenEntered(drawing, input, open);
    // The input keeps the focus, or else it would close the calendar that the tap is to close.
    listen(drawing, this.cell, 'mousedown', icon, (event) => event.preventDefault());
    listen(drawing, this.cell, 'click', icon, () => this.withPicker((picker) => picker.toggle()));
    listen(drawing, control, 'mousedown click', (event) => {
      if (event.type === 'click') open();
      // The press removes the message of a marked field. That may move the input away before the click.
      else addEventListener('click', open, { once: true });
    });
  }

  /** The field's lengths hold its bounds, which must not limit the typed text. */
  override afterTemplateLoad(): void {}

  override getFieldValue(): string {
    return this.typedDate() ?? '';
  }

  override setFieldValue(value: unknown): void {
    super.setFieldValue(dateText(value));
    this.picker?.refresh();
  }

  override formatValue(value: unknown): unknown {
    return value;
  }

  override getScreenViewData(): unknown {
    return screenViewData(this.value, {
      itemType: 'DATE',
      mode: 'edit',
      bundleKey: this.bundleKey,
    });
  }

  override judgeValue(value: unknown, rules: CheckRules): Verdict {
    return judgeDate(value, calendarOf(this), rules);
  }

  override allowsTyping(typed: string): boolean {
    return allowsDateTyping(typed);
  }

  override showState(): void {
    super.showState();
    this.cell.querySelector(icon)?.toggleAttribute('disabled', !this.editableInd);
    if (!this.takesInput()) this.picker?.close();
  }

  getPrefrdDateFrmt(): string {
    this.datePrefFormat = datePreferences.getParsedDateFormat().toUpperCase();
    return this.datePrefFormat;
  }

  setMinValue(date: Count): void {
    this.minValue = date;
    this.picker?.refresh();
  }

  setMaxValue(date: Count): void {
    this.maxValue = date;
    this.picker?.refresh();
  }

  setDisabledDates(dates: unknown, text = this.disabledDatesText): void {
    this.disabledDates = dates;
    this.setDisabledDatesText(text);
  }

  setDisabledDatesText(text?: string): void {
    this.disabledDatesText = text;
    this.picker?.refresh();
  }

  /** Returns undefined for a text that names no day. */
  private typedDate(): string | undefined {
    return readTypedDate(String(this.control.val() ?? ''), this.getValue());
  }

  private refusal(): string | undefined {
    return this.typedDate() === undefined ? invalidDateMessage() : undefined;
  }

  private async withPicker(use: (picker: DatePicker) => void): Promise<void> {
    const { drawing } = this;
    const library = this.picker ? undefined : await loadDatePicker();
    if (drawing.hasEnded || !this.takesInput()) return;
    this.picker ??= library?.addDatePicker(
      this.control[0] as HTMLInputElement,
      datePreferences.getDateFormat(),
      {
        owner: drawing,
        days: () => calendarOf(this),
        chosen: () => dayOf(this.typedDate()),
        onPick: (day) => this.takePicked(storedDate(day)),
        onClear: () => this.clearDate(),
        onTurn: () => this.refusal() ?? this.updateValue(this.getFieldValue()),
      },
    );
    if (this.picker) use(this.picker);
  }

  /** The handler learns the date that is about to go. */
  private clearDate(): void {
    this.handleDateClear();
    if (!this.hasEnded) this.updateValue('');
  }
}

registerField('vq.lib.DateField', DateField, ['wux-datefield'], { showsSuccess: true });
