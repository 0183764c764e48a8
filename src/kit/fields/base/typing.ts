import { takesBlanks } from '#forms/checks/enteredText';
import { listen } from '../../document/listen';
import type { OperableField } from './fieldOperations';

declare global {
  /** The text field that has the focus. */
  var focusEle: unknown;
}

export type TextControl = HTMLInputElement | HTMLTextAreaElement;

export interface TypedField extends OperableField {
  findLastFocussedField?(): void;
  syncModelData?(): void;
  /** Judges the value, and marks one that is wrong. */
  validate?(): boolean;
}

const enterKey = 'Enter';

/** Follows the user into a text control and out of it. */
export class Typing {
  /** The user has edited the text since it was last stored. */
  isEdited = false;
  /** The text that was last stored or shown. */
  private known: string;

  constructor(
    private readonly field: TypedField,
    private readonly control: TextControl,
  ) {
    this.known = control.value;
    listen(field, control, 'focus', () => this.enter());
    listen(field, control, 'input', () => {
      this.isEdited = true;
    });
    listen(field, control, 'change', () => {
      // A script that sets the text and raises this event has typed nothing.
      if (control.value !== this.known) this.isEdited = true;
      this.take();
    });
    listen(field, control, 'keydown', ({ key }) => {
      if (key === enterKey && control instanceof HTMLInputElement) this.take();
    });
    listen(field, control, 'blur', () => this.leave());
    this.raiseLabel(control.value !== '');
  }

  /** Stores a text that the user is still typing. What they have entered with a keyboard on the screen may raise no event. */
  take(): void {
    if (!this.isEdited && this.control.value === this.known) return;
    this.isEdited = false;
    const { control, field } = this;
    // A copied number often has a blank after it, and keyboards on a screen add one to the addresses that they suggest.
    // Nobody would see why such a text is refused.
    if (!takesBlanks(field.config)) control.value = control.value.trim();
    this.known = control.value;
    field.syncModelData?.();
  }

  /** Code has replaced what the user was typing. */
  forget(): void {
    this.isEdited = false;
    this.known = this.control.value;
    this.raiseLabel(this.control.value !== '' || this.control === document.activeElement);
  }

  private enter(): void {
    this.field.findLastFocussedField?.();
    this.raiseLabel(true);
  }

  private leave(): void {
    globalThis.focusEle = null;
    this.raiseLabel(this.control.value !== '');
    this.take();
    // The field may have been locked while the user was in it, who could not mend it now.
    if (!this.field.hasEnded && !this.control.disabled) this.field.validate?.();
  }

  /** A label that lies in its empty control rises when the control is used. */
  private raiseLabel(isRaised: boolean): void {
    if (this.field.config.labelAlignType?.toUpperCase() !== 'INLINE') return;
    for (const label of this.field.getComponentDOM().querySelectorAll('label')) {
      label.classList.toggle('active', isRaised);
    }
  }
}
