import { registerType } from '../base/component';
import { setText } from '../base/setContent';
import { Field } from './field';
import type { MessagePlace } from './fieldTypes';
import './display.css';

/** Shows a value that nobody can change here. */
export class Display extends Field {
  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element = document.createElement('div');
    this.input = document.createElement('div');
    this.input.className = 'vq-display';
    this.element.append(this.input);
    super.onRender(parent, before);
  }

  override setValue(value: unknown): this {
    if (this.input) setText(this.input, this.writeValue(value));
    return super.setValue(value);
  }

  override getText(): string {
    return this.writeValue(this.value);
  }

  override getErrors(): string[] {
    return [];
  }

  override markInvalid(): void {}

  override get placeOfMessages(): MessagePlace {
    return 'tip';
  }

  /** Returns the text that stands for a value. */
  protected writeValue(value: unknown): string {
    return String(value ?? '');
  }

  /** The text is read out after its label. */
  protected override getSpokenName(): undefined {
    return undefined;
  }

  protected override showReadOnly(): void {}
}

registerType('display', Display);
