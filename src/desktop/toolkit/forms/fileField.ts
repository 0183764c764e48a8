/*
 * Wraps a native file input as a form field whose value is read from the browser's own list of
 * chosen files, so no copy has to be kept in step.
 */
import { registerType } from '../base/component';
import { Field } from '../fields/field';
import './fileField.css';

/** Lets the user choose a file. Its value is the name of the file, and code can only empty it. */
export class FileField extends Field {
  declare input: HTMLInputElement;

  get file(): File | undefined {
    // Before rendering there is no input, and the value is then an empty string.
    return this.input?.files?.[0];
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.element = document.createElement('div');
    this.input = document.createElement('input');
    this.input.type = 'file';
    this.input.name = this.getName();
    this.input.className = 'vq-file';
    this.element.append(this.input);
    super.onRender(parent, before);
  }

  override initEvents(): void {
    super.initEvents();
    this.listen(this.input, 'change', () => this.noteEdit());
    this.listen(this.input, 'click', (event) => {
      // HTML has no read-only state for file inputs, so the click is cancelled.
      if (this.readOnly) event.preventDefault();
    });
  }

  override getValue(): string {
    return this.file?.name ?? '';
  }

  override setValue(value: unknown): this {
    // Browsers accept only an empty string here. Any other value leaves the chosen file as it is.
    if (this.input && !value) this.input.value = '';
    return super.setValue('');
  }
}

registerType('filefield', FileField);
