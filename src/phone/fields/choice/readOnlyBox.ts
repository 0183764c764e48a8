import type { FormElements } from '../base/formElements';

/** Stands in for a field's choices while it is read-only, and shows the chosen labels. */
export class ReadOnlyBox {
  private box?: HTMLTextAreaElement;
  private text = '';

  /** The box gets these attributes, by which business code finds it. */
  constructor(
    private readonly field: FormElements,
    private readonly choices: HTMLElement,
    private readonly attributes: Record<string, string>,
  ) {}

  write(text: string): void {
    this.text = text;
    if (this.box) this.box.value = text;
  }

  showState(): void {
    const { readOnly } = this.field;
    this.choices.classList.toggle('hidden', readOnly);
    if (readOnly) {
      this.box ??= this.addBox();
      return;
    }
    this.box?.remove();
    this.box = undefined;
  }

  /** An input would cut a long list of labels off, while a text area wraps it. */
  private addBox(): HTMLTextAreaElement {
    const box = document.createElement('textarea');
    Object.assign(box, { rows: 1, readOnly: true, value: this.text });
    for (const [name, value] of Object.entries(this.attributes)) box.setAttribute(name, value);
    for (const name of ['aria-label', 'aria-labelledby']) {
      const value = this.choices.getAttribute(name);
      if (value) box.setAttribute(name, value);
    }
    box.classList.add('form-control', 'vq-form__ip', 'vq-form__chosen');
    this.choices.after(box);
    return box;
  }
}
