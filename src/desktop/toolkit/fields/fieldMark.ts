import { id } from '#core/values/ids';
import { afterPress } from '#kit/document/gestures/afterPress';
import { hideTip, showTip } from '#kit/responsive/tips';
import { setTip } from '../tips/setTip';
import type { Field } from './field';

/** Marks a field whose value is refused, and tells why: to the pointer in a tip, and to screen readers. */
export class FieldMark {
  /** Empty while the field has no mark. */
  message = '';
  /** True if the field's own check has set the mark, and not other code. */
  isOwn = false;
  private isHeld = false;
  private box?: HTMLElement;

  constructor(private readonly field: Field) {
    field.own(() => {
      if (field.hasFocus && this.message) hideTip();
    });
  }

  set(message: string): void {
    this.isOwn = false;
    if (this.isHeld || this.field.isDestroyed || message === this.message) return;
    this.message = message;
    this.draw();
    this.field.fireEvent(message ? 'invalid' : 'valid', this.field, message);
  }

  /** Runs a check without showing its result. */
  hold(check: () => boolean): boolean {
    const { isOwn } = this;
    this.isHeld = true;
    try {
      return check();
    } finally {
      this.isHeld = false;
      this.isOwn = isOwn;
    }
  }

  draw(): void {
    const { message, field } = this;
    const { element, input } = field;
    if (!input || (!message && !this.box)) return;
    input.ariaInvalid = message ? 'true' : null;
    this.box ??= this.addBox(element, input);
    this.box.textContent = message;
    const place = field.placeOfMessages;
    const isBeside = place !== 'tip';
    const hasIcon = isBeside && message !== '';
    this.box.classList.toggle('x-form-invalid-icon', hasIcon);
    this.box.classList.toggle('vq-field-message', !hasIcon);
    if (place === 'below') {
      this.showLine(this.box);
      return;
    }
    const anchor = isBeside ? this.box : element;
    setTip(anchor, message || (isBeside ? undefined : field.tip));
    // The open tip may still show the message of the mark before.
    if (!field.hasFocus) return;
    if (message) showTip(anchor);
    else hideTip();
  }

  /** Gives the message a line of its own below the field, so that nobody has to open a tip. */
  private showLine(box: HTMLElement): void {
    afterPress(() => box.classList.toggle('vq-message-line', this.message !== ''));
  }

  private addBox(element: HTMLElement, input: HTMLElement): HTMLElement {
    const box = document.createElement('span');
    box.id = id();
    element.append(box);
    input.setAttribute('aria-describedby', box.id);
    return box;
  }
}
