import { isEmpty } from '#core/values/kinds';
import { htmlEncode } from '#core/values/texts';
import { cleanMarkup } from '../../document/markup/cleanMarkup';
import { Field, type FieldTraits } from '../base/field';

/** Shows its label as its content. A value takes the label's place, as plain text. */
export class CaptionItem extends Field {
  /** Holds the text. */
  declare protected place: Element;

  protected override get traits(): Partial<FieldTraits> {
    return { canValidate: false };
  }

  override getValue(): unknown {
    return this.value;
  }

  override getScreenViewData(): unknown {
    return this.place.textContent;
  }

  override setFieldLabel(label: string): void {
    super.setFieldLabel(label);
    this.showValue('');
    this.updateScreenViewData();
  }

  protected override showValue(value: unknown): void {
    this.showMarkup(isEmpty(value) ? this.captionMarkup : htmlEncode(value));
  }

  protected showMarkup(markup: string): void {
    this.place.innerHTML = cleanMarkup(markup);
  }
}
