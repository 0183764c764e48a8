/*
 * Puts a field's validation result and its help into the markup of its cell. An error has two
 * independent parts: the state, a class on the cell that is announced by an event, and the
 * message, drawn below the input group or behind an icon. A message, a spoken description and a
 * success sign replace one another, since each clears the former first. Help has its own icon and
 * stays when those are cleared.
 */
import { plainText } from '#core/dialogs/plainText';
import { options } from '#core/options';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { hideTip } from '#kit/responsive/tips';
import type { FormElements } from './formElements';

/** Bubbles from the cell of a field that is marked, so that a container around it can open. */
export const fieldInvalid = 'fieldinvalid';

const errorIcon = '[type="error_Msg"]';
const helpIcon = '[type="Help_Msg"]';
/**
 * Covers what showMessage and describe add: the block below, the hidden copy inside the icon, and
 * the spoken text. A new kind of message must be matched here too, or clearMessage leaves it
 * behind.
 */
const messages = '[type="error_Msg_Container_bottom"], [type="error_Msg"] > .sr-only, [data-said]';

const bottomClasses =
  'input-group-addon vq-form__addon vq-form__err-container vq_err_position vq_err_default error_msg_bottom';

function createElement(tag: string, className: string, type?: string): HTMLElement {
  const element = document.createElement(tag);
  element.className = className;
  if (type) element.setAttribute('type', type);
  return element;
}

/** A pop-over opens on a tap as well as under the pointer, and cleans its markup. */
function offerTip(icon: HTMLElement, content: string, placement: string): void {
  Object.assign(icon.dataset, { toggle: 'popover', content, placement });
}

function withdrawTip(icon: HTMLElement | null): void {
  // The call names no icon, so it is made only if this one has a description, as it does while its
  // pop-over is open.
  if (icon?.hasAttribute('aria-describedby')) hideTip();
  for (const name of ['toggle', 'content']) delete icon?.dataset[name];
}

function showIcon(icon: HTMLElement, isShown: boolean, look = 'flaticon-alert'): void {
  icon.classList.toggle('hidden', !isShown);
  icon.classList.toggle('show', isShown);
  // The whole class is replaced, so a tick or cross from an earlier state does not linger.
  icon.querySelector('i')?.setAttribute('class', look);
}

/** Draws a field's error, its sign of success and its help. */
export class FieldMarks {
  /** Most fields never have a mark, and clearing them must cost nothing. */
  private isDrawn = false;

  constructor(private readonly field: FormElements) {}

  get hasError(): boolean {
    return this.field.cell.classList.contains('has-error');
  }

  showError(): void {
    const { cell } = this.field;
    cell.classList.add('has-error');
    this.field.markInvalidField();
    // Comes last, so that a listener already finds hasError true.
    cell.dispatchEvent(new Event(fieldInvalid, { bubbles: true }));
  }

  clearError(): void {
    this.field.cell.classList.remove('has-error');
    this.field.clearInvalidField();
  }

  /** Draws the field's message below the input group or behind the icon, in place of an earlier one. */
  showMessage(): void {
    this.clearMessage();
    this.isDrawn = true;
    const { errorLblPosition, showValidationSuccessIcon } = options.form;
    // The success icon option overrides the bottom position: with both set, the message goes
    // behind the icon.
    const isBelow = errorLblPosition === 'bottom' && !showValidationSuccessIcon;
    const message = isBelow ? this.writeBelow() : this.writeBehindIcon();
    const control = this.describedControl();
    // Set even if the template has no place for the message.
    control?.setAttribute('aria-invalid', 'true');
    if (message) this.describeBy(message);
  }

  /** Only a screen reader gets this message. */
  describe(text: string): void {
    this.clearMessage();
    // Must follow clearMessage, which resets the flag; otherwise the next clearing would return
    // early and leave the message.
    this.isDrawn = true;
    const message = createElement('span', 'sr-only');
    message.dataset.said = '';
    message.textContent = plainText(text);
    this.field.cell.append(message);
    this.describeBy(message);
  }

  clearMessage(): void {
    if (!this.isDrawn) return;
    this.isDrawn = false;
    for (const message of this.field.cell.querySelectorAll(messages)) message.remove();
    const icon = this.find(errorIcon);
    withdrawTip(icon);
    if (icon) showIcon(icon, false);
    const control = this.describedControl();
    control?.removeAttribute('aria-invalid');
    control?.removeAttribute('aria-describedby');
  }

  showSuccess(): void {
    this.clearMessage();
    this.isDrawn = true;
    const icon = this.find(errorIcon);
    if (icon) showIcon(icon, true, 'tick');
  }

  showHelp(): void {
    const { HelpMsgDetail, drawing } = this.field;
    const icon = this.find(helpIcon);
    if (!icon || !HelpMsgDetail) return;
    offerTip(icon, HelpMsgDetail, 'right');
    Object.assign(icon, { role: 'img', ariaLabel: plainText(HelpMsgDetail), tabIndex: 0 });
    // Ties the tip to the drawing, so an open one does not outlast its icon.
    drawing.own(() => withdrawTip(icon));
  }

  private writeBelow(): HTMLElement | undefined {
    const inputGroup = this.find('[type="error_Msg_Container"]')?.parentElement;
    if (!inputGroup) return undefined;
    const holder = createElement('div', bottomClasses, 'error_Msg_Container_bottom');
    const message = createElement('span', 'vq-form__err', 'Error_Msg_Position');
    message.innerHTML = cleanMarkup(this.field.ErrMsgDetail);
    holder.append(message);
    // The block goes after the group, not into it, but the inner span is returned, so the control
    // is described by the text alone.
    inputGroup.after(holder);
    return message;
  }

  /** The tip exists only while it is open, so a screen reader gets a copy of the message. */
  private writeBehindIcon(): HTMLElement | undefined {
    const { ErrMsgDetail, requiredInd, vType } = this.field;
    const icon = this.find(errorIcon);
    if (!icon) return undefined;
    const showsCross = options.form.showValidationSuccessIcon && (requiredInd === 'Y' || vType);
    // With the option on, a mandatory field with a message gets the cross. Otherwise undefined
    // selects the default alert look.
    showIcon(icon, true, showsCross && ErrMsgDetail ? 'cancel' : undefined);
    offerTip(icon, ErrMsgDetail, 'left');
    const message = createElement('span', 'sr-only');
    message.textContent = plainText(ErrMsgDetail);
    icon.append(message);
    return message;
  }

  private describeBy(message: HTMLElement): void {
    // The id is derived from the item id and passed through pageIds, and the control refers to
    // that same result.
    message.id = this.field.pageIds.of(`err_${this.field.itemId}`);
    this.describedControl()?.setAttribute('aria-describedby', message.id);
  }

  private describedControl(): HTMLElement | undefined {
    // Prefers the marked element, and falls back to the first control, which may be absent.
    return this.find('[data-control]') ?? this.field.control[0];
  }

  private find(selector: string): HTMLElement | null {
    return this.field.cell.querySelector(selector);
  }
}
