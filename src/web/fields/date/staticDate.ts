import { StaticField } from '#kit/fields/static/staticField';
import { shownDay } from './shownDate';

/** Shows a date as the input field does, so a missing one leaves no sign. */
export class StaticDate extends StaticField {
  protected override build(): void {
    super.build();
    this.addClass('wux-date-view');
  }

  protected override showValue(value: unknown): void {
    this.getFormField().text(shownDay(value));
  }
}
