import { formatDate } from '#core/dates/dateText';
import { publish } from '#core/registries/publish';
import { isDate } from '#core/values/kinds';
import { givenDay } from '#forms/values/dates/givenDays';
import { registerType } from '../../toolkit/base/component';
import { DateField, type DateFieldSettings } from '../../toolkit/dates/dateField';
import { olderField } from '../base/olderField';
import { shownOnly } from './shownOnly';

export interface StaticDateSettings extends DateFieldSettings {
  /** The format in which the form sends the date. */
  submitFormat?: string;
}

/** Shows a date in the user's format. */
export class StaticDateField extends shownOnly(olderField(DateField, 'staticDate')) {
  declare submitFormat: string;

  constructor(settings?: StaticDateSettings) {
    super(settings);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), submitFormat: 'd/m/y' };
  }

  /** Sets the id of the element, which screens find by another id than the field. */
  override afterRender(): void {
    super.afterRender();
    this.element.id = `DATE_${this.id}`;
  }

  /** Reads a date of the server, which has the day first, whatever the user's format is. */
  override loadValue(value: unknown): void {
    this.setValue(givenDay(value) ?? value);
  }

  override getPrintData(): Record<string, unknown> {
    return { [this.plainLabel]: this.getText() };
  }

  override getSubmitValue(): unknown {
    return this.formatHiddenDate(this.getValue());
  }

  /** Takes over the date that a server script has written into the field's element. */
  updateHidden(): void {
    this.setText(this.getText());
  }

  /** Changes the visible format of the date. */
  setFormat(format: string): void {
    const day = this.getValue();
    this.format = format;
    this.setValue(day);
  }

  formatHiddenDate(value: unknown): unknown {
    return isDate(value) ? formatDate(value, this.submitFormat) : value;
  }

  override markInvalid(): boolean {
    return true;
  }
}

registerType('quorvel-staticdatefield', StaticDateField);
publish('vq.formelement.StaticDateField', StaticDateField);
