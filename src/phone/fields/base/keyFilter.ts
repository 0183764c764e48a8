import { listen } from '#kit/document/listen';
import type { FormElements } from './formElements';

/** The codes of a key without a character, of Backspace and of Enter. */
const freeKeys = [0, 8, 13];

const typedInputs = ['insertText', 'insertCompositionText'];

export type TextControl = HTMLInputElement | HTMLTextAreaElement;

/** Keeps the characters out of a control that its field does not allow, and reports pauses in typing. */
export class KeyFilter {
  private hasTyped = false;
  /** A key has been pressed, and the input event that it causes is still to come. */
  private awaitsInput = false;
  private idleTimer?: ReturnType<typeof setTimeout>;

  constructor(private readonly field: FormElements) {
    field.own(() => this.cancelNotice());
  }

  /** Filters a control until it is drawn anew. */
  watch(input: TextControl): void {
    listen(this.field.drawing, input, 'keypress input', (event) => this.filter(input, event));
  }

  /** Takes a key press or an input event. Returns false for a key that must not enter. */
  filter(input: TextControl, event: JQuery.TriggeredEvent): boolean {
    if (event.type === 'keypress') return this.field.keyPressListener(event);
    const { originalEvent } = event;
    if (originalEvent instanceof InputEvent) this.filterInput(input, originalEvent);
    return true;
  }

  /** Returns false for a key that must not enter. */
  press({ which, charCode, ctrlKey, metaKey, altKey }: Partial<JQuery.TriggeredEvent>): boolean {
    const code = which || charCode || 0;
    this.noteKey();
    // Some web views send a shortcut as a key press. Control with Alt types a character, though.
    if (freeKeys.includes(code) || metaKey || (ctrlKey && !altKey)) return true;
    this.awaitsInput = this.field.allowsTyping(String.fromCodePoint(code));
    return this.awaitsInput;
  }

  /** Raises "valuechange" with the shown value, unless another call comes within `idleWait`. */
  noticeWhenIdle(): void {
    const { field } = this;
    this.cancelNotice();
    this.idleTimer = setTimeout(() => {
      const { itemId, multiFormIndex, formId, formManager } = field;
      formManager.handlerEvent(
        'valuechange',
        itemId,
        field.getFieldValue(),
        multiFormIndex,
        formId,
      );
    }, field.idleWait);
  }

  cancelNotice(): void {
    clearTimeout(this.idleTimer);
  }

  /** A field's very first key raises nothing. */
  private noteKey(): void {
    if (this.hasTyped) this.noticeWhenIdle();
    this.hasTyped = true;
  }

  /** Phone keyboards often send no key press, and what they compose cannot be cancelled beforehand. */
  private filterInput(input: TextControl, { data, inputType }: InputEvent): void {
    if (!this.awaitsInput) this.noteKey();
    this.awaitsInput = false;
    if (!data || (inputType && !typedInputs.includes(inputType))) return;
    const kept = [...data].filter((character) => this.field.allowsTyping(character)).join('');
    const end = input.selectionEnd ?? input.value.length;
    if (kept !== data && input.value.endsWith(data, end)) {
      input.setRangeText(kept, end - data.length, end, 'end');
    }
  }
}
