import { shownText } from '#forms/values/texts/shownText';
import { element } from '../../document/element';
import { Field, type FieldTraits } from '../base/field';

/** Shows a value as text, and takes no input. */
export class StaticField extends Field {
  protected override get traits(): Partial<FieldTraits> {
    return { canValidate: false, eleType: 'S' };
  }

  protected override build(): void {
    const { config } = this;
    const text = this.createControl('span', { class: config.customClass || 'vq-field__text' });
    this.wrapper.append(this.createLabel(), element('div', { class: 'vq-field__box' }, text));
  }

  override getValue(): unknown {
    return this.value;
  }

  protected override showValue(value: unknown): void {
    const [text] = this.getFormField();
    if (text) text.textContent = shownText(value, this.config);
  }
}
