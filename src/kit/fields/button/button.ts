import { element } from '../../document/element';
import { $ } from '../../document/jquery';
import type { FieldTraits } from '../base/field';
import { followTaps } from '../base/taps';
import { CaptionItem } from '../label/captionItem';
import './button.css';

/** Raises CLICK on a tap. Its element is the button itself. */
export class Button extends CaptionItem {
  protected override get traits(): Partial<FieldTraits> {
    return { hasValue: false };
  }

  protected override createWrapper(): HTMLElement {
    return element('button', {
      type: 'button',
      id: this.itemId,
      'data-item-id': this.itemId,
      class: 'wux-button btn-default',
    });
  }

  protected override build(): void {
    this.createButton();
    followTaps(this, this.wrapper);
  }

  createButton(): void {
    this.textElement = element('span', { class: 'ui-btn-text' });
    this.wrapper.append(this.textElement);
    this.setFormField($(this.wrapper));
    this.showValue('');
  }

  /** Replaces the caption. Without a text the item's own one returns. */
  override setValue(text: unknown): void {
    this.showValue(text);
  }

  override getValidationField(): Element {
    return this.wrapper;
  }

  /** The styles decide again how the button is displayed. */
  afterShow(): void {
    this.wrapper.style.removeProperty('display');
  }

  /** A button has no value that could be read-only. */
  override isDisabled(): boolean {
    return this.disabled;
  }

  /** So it stays as it is when the form around it is locked or opened. */
  override setReadOnly(): void {}

  override showState(): void {
    this.wrapper.toggleAttribute('disabled', this.disabled);
    this.wrapper.classList.toggle('ui-disabled', this.disabled);
  }
}
