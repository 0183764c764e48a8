/*
 * Draws a value as plain text in a disabled span, and hands back the stored value rather than the
 * text on show.
 */
import { passwordMask, shownText } from '#forms/values/texts/shownText';
import { element } from '../../document/element';
import { Field, type FieldTraits } from '../base/field';
import './staticField.css';

/** Shows a value as text, and takes no input. */
export class StaticField extends Field {
  protected override get traits(): Partial<FieldTraits> {
    return { canValidate: false, eleType: 'S' };
  }

  protected override build(): void {
    const className = this.config.customClass || 'vq-field__text';
    const text = this.createControl('span', { class: className, disabled: true });
    this.wrapper.append(this.createLabel(), element('div', { class: 'vq-field__box' }, text));
  }

  override getValue(): unknown {
    return this.value;
  }

  protected override showValue(value: unknown): void {
    const isSecret = this.itemType === 'PASSWORD';
    // The attribute carries the raw value beside the formatted text, except for a password, where
    // the mask stands in for it. Null and undefined become the empty text.
    this.getFormField()
      .text(shownText(value, this.config))
      .attr('value', isSecret ? passwordMask : String(value ?? ''));
  }
}
