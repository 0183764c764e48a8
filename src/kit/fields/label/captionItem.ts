/*
 * Shows one of two texts in a single element: the caption while the value is empty, otherwise the
 * value. Both go through showMarkup, which a subclass can override to draw them differently.
 */
import { isEmpty } from '#core/values/kinds';
import { htmlEncode } from '#core/values/texts';
import { cleanMarkup } from '../../document/markup/cleanMarkup';
import { Field, type FieldTraits } from '../base/field';

/** Shows its label as its content. A value replaces the label, as plain text. */
export class CaptionItem extends Field {
  /**
   * Subclasses set this before a text is shown or read, since it is used without a check.
   */
  declare protected textElement: Element;

  protected override get traits(): Partial<FieldTraits> {
    return { canValidate: false };
  }

  override getValue(): unknown {
    return this.value;
  }

  override getScreenViewData(): unknown {
    return this.textElement.textContent;
  }

  override setFieldLabel(label: string): void {
    super.setFieldLabel(label);
    // The empty value selects the caption, so a value on screen gives way to the new label.
    this.showValue('');
    this.updateScreenViewData();
  }

  protected override showValue(value: unknown): void {
    this.showMarkup(isEmpty(value) ? this.captionMarkup : htmlEncode(value));
  }

  protected showMarkup(markup: string): void {
    this.textElement.innerHTML = cleanMarkup(markup);
  }
}
