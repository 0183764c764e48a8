import { formatDate } from '#core/dates/dateText';
import { publish } from '#core/registries/publish';
import { isDate } from '#core/values/kinds';
import { registerType } from '../../toolkit/base/component';
import type { DateFieldSettings } from '../../toolkit/dates/dateField';
import { olderDate } from '../date/olderDate';
import { shownOnly } from './shownOnly';

export interface StaticDateSettings extends DateFieldSettings {
  /** The format in which the form sends the date. */
  submitFormat?: string;
}

/** Shows a date in the user's format. */
export class StaticDateField extends shownOnly(olderDate('staticDate')) {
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

  override getSubmitValue(): unknown {
    return this.formatHiddenDate(this.getValue());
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
