import { listen } from '#kit/document/listen';
import type { FormElements } from './formElements';
import type { TextControl } from './keyFilter';

/** A typed field differs from the text field in these points. */
export interface TypingOptions {
  /** Returns the text that the user edits. Without this, `setFieldValue` shows the stored value. */
  editText?(stored: unknown): string;
  /** Returns the message for an entered value that must stay out of the model. */
  refusalOf?(entered: unknown): string | undefined;
  /** Takes the entered value instead of `updateValue`. */
  take?(entered: unknown): void;
}

const enterKey = 13;

/** Follows the user into a text control and out of it, for one drawing of its field. */
export class TypedInput {
  private isFollowing = false;
  private isTaking = false;
  /** Holds the text after the user's last edit, until it is taken. */
  private edited?: string;

  constructor(
    private readonly field: FormElements,
    private readonly input: TextControl,
    private readonly options: TypingOptions,
  ) {}

  get isBeingEdited(): boolean {
    return this.input.value === this.edited;
  }

  /** Takes the text as if the user had left, but lets them go on typing where they were. */
  settle(): void {
    const { field, input } = this;
    if (document.activeElement !== input || this.isTaking) return;
    const { value, selectionStart, selectionEnd } = input;
    const isAsEntered = this.take();
    if (!isAsEntered || field.hasEnded || document.activeElement !== input) return;
    if (input.value === value) return;
    input.value = value;
    input.setSelectionRange(selectionStart, selectionEnd);
  }

  /** Takes the text only if the user has edited it, and code has not replaced it since. */
  takeEdit(): void {
    if (this.isBeingEdited) this.take();
  }

  /** The browser may fill in several inputs at once, though the user has been in only one of them. */
  takeFilled(): void {
    if (!this.isFollowing) this.leave();
  }

  /** Returns false for a key that must not enter. */
  private edit(event: JQuery.TriggeredEvent): boolean {
    const { field, input } = this;
    const isAllowed = field.keyFilter.filter(input, event);
    if (event.type === 'input') this.edited = input.value;
    else if (event.which === enterKey && input instanceof HTMLInputElement) this.settle();
    return isAllowed;
  }

  /** Most inputs of a long form are never used, so each gets its listeners with its first focus. */
  private follow(): void {
    if (this.isFollowing) return;
    this.isFollowing = true;
    listen(this.field.drawing, this.input, 'blur', () => this.leave());
    listen(this.field.drawing, this.input, 'keypress input', (event) => this.edit(event));
  }

  /** The form's wrapper calls this at each focus. An invalid text stays, so that the user can correct it. */
  enter(): void {
    const { field, input } = this;
    this.follow();
    field.labels.raise(true);
    if (input.readOnly) return;
    if (!field.isValid || field.values.isRefusing) {
      field.hideMark();
      // A display form may have lost digits, so it must not be taken for what was typed.
      if (!this.options.editText || field.values.isRefusing) return;
    }
    const stored = field.getValueFromModel() ?? '';
    const text = this.options.editText?.(stored);
    if (text === undefined) field.setFieldValue(stored);
    else if (text !== input.value) this.replaceText(text);
  }

  /** A new text loses the selection that the tab key has made. A tap still places the caret afterwards. */
  private replaceText(text: string): void {
    this.input.value = text;
    this.input.select();
  }

  private leave(): void {
    if (this.input.value === '') this.field.labels.raise(false);
    this.take();
  }

  /** Returns false if the field or a handler has replaced the entered value. */
  private take(): boolean {
    const { field, options } = this;
    if (this.input.readOnly) return true;
    this.edited = undefined;
    const entered = field.getFieldValue();
    const refusal = options.refusalOf?.(entered);
    if (refusal !== undefined) {
      field.refuse(refusal);
      return true;
    }
    // A handler of the change may check the form, and so come back here.
    this.isTaking = true;
    try {
      if (options.take) options.take(entered);
      else field.updateValue(entered);
    } finally {
      this.isTaking = false;
    }
    return field.getValue() === entered;
  }
}
