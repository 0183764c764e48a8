import { registerType } from '../base/component';
import { Field } from './field';

/** Sends a value with the form. The user never sees it, nor a message about it. */
export class Hidden extends Field {
  declare input: HTMLInputElement;

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.input = document.createElement('input');
    this.input.type = 'hidden';
    this.input.name = this.getName();
    this.element = this.input;
    super.onRender(parent, before);
    this.element.classList.add('x-hidden');
  }

  /** The element takes no room on the page, so it stays hidden. */
  override onShow(): void {}

  override getErrors(): string[] {
    return [];
  }

  override markInvalid(): void {}

  protected override drawValue(value: unknown): void {
    this.input.value = String(value ?? '');
  }
}

registerType('hidden', Hidden);
