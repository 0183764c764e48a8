/*
 * Draws a labelled one-line input, and turns values into the text shown in it and into faults.
 * build makes the control through createInput, which a subclass can override to put another
 * element into the same layout, and then keeps the typing state that registerDefaultValidation
 * returns. showValue, isBeingEdited and takeEdit all go through that state.
 */
import { isChrome } from '#core/values/browser';
import { enteredTextFault } from '#forms/checks/enteredText';
import { judgedText } from '#forms/checks/judge';
import { shownLine } from '#forms/values/texts/shownLine';
import { element } from '../../document/element';
import { Field } from '../base/field';
import type { Typing } from '../base/typing';
import { fieldBinding } from '../binding';
import './textField.css';

/** Takes one line of text, and stores it as it was typed. */
export class TextField extends Field {
  /**
   * Unset until build has registered the validation. Until then isBeingEdited answers false and
   * takeEdit does nothing.
   */
  protected typing?: Typing;

  protected override build(): void {
    this.createTextField();
    this.typing = this.registerDefaultValidation(this);
  }

  createTextField(): void {
    const box = element('div', { class: 'vq-field__box' }, this.createInput());
    this.wrapper.append(this.createLabel(), box);
    this.wrapper.classList.toggle(
      'material-field',
      this.config.labelAlignType?.toUpperCase() === 'INLINE',
    );
  }

  protected createInput(): HTMLElement {
    return this.createControl('input', this.getFieldConfig());
  }

  /** Returns the attributes of the input. */
  getFieldConfig(): Record<string, string> {
    // Case and outer blanks don't count: " numeric " gives type "tel" in Chrome, and "text"
    // elsewhere.
    const isNumeric = this.config.vType?.trim().toUpperCase() === 'NUMERIC';
    return {
      class: 'wux-textbox',
      type: isNumeric && isChrome() ? 'tel' : 'text',
      autocomplete: 'off',
    };
  }

  override getValidationField(): Element | undefined {
    return fieldBinding().marksTextControls ? this.getControl() : super.getValidationField();
  }

  override isBeingEdited(): boolean {
    return this.typing?.isEdited ?? false;
  }

  override takeEdit(): void {
    this.typing?.take();
  }

  /** Returns the text that stands for a value. */
  protected textOf(value: unknown): string {
    return shownLine(value, this.config.vType);
  }

  protected override showValue(value: unknown): void {
    super.showValue(this.textOf(value));
    this.typing?.forget();
  }

  protected override faultOf(value: unknown): string | undefined {
    // Nobody has typed the blanks around a text that was loaded.
    const text = this.fieldValue.isEntered ? String(value) : judgedText(value);
    // The label comes after the spread, so labelMarkup replaces a label that config may hold.
    return enteredTextFault(text, { ...this.config, label: this.labelMarkup });
  }
}
