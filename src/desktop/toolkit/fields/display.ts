import { registerType } from '../base/component';
import { setText } from '../base/setContent';
import { Field } from './field';
import './display.css';

/** Shows a value that the user can't change. */
export class Display extends Field {
  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element = document.createElement('div');
    this.input = document.createElement('div');
    this.input.className = 'vq-display';
    this.element.append(this.input);
    super.onRender(parent, before);
  }

  override getText(): string {
    return this.writeValue(this.value);
  }

  /** Its own value is always valid. Only other code marks the field. */
  override getErrors(): string[] {
    return [];
  }

  protected override drawValue(value: unknown): void {
    setText(this.input, this.writeValue(value));
  }

  /** Returns the visible text for a value. */
  protected writeValue(value: unknown): string {
    return String(value ?? '');
  }

  /** Has no name, since screen readers read the text after its label. */
  protected override getSpokenName(): undefined {
    return undefined;
  }

  protected override showReadOnly(): void {}
}

registerType('display', Display);
