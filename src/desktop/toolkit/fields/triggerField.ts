import { isSecondTap } from '#core/events/secondTap';
import { frameworkText } from '#core/texts/frameworkText';
import { registerType } from '../base/component';
import { createPicture } from '../base/picture';
import { TextField, type TextFieldSettings } from './textField';

export interface TriggerFieldSettings extends TextFieldSettings {
  /** If false, the user can only pick a value, and a click on the text counts as one on the trigger. */
  editable?: boolean;
  hideTrigger?: boolean;
  /** The name of the trigger's picture. */
  triggerIcon?: string;
}

/** A text field with a button that opens a choice of values. A subclass does that in `onTriggerClick`. */
export class TriggerField extends TextField {
  declare editable?: boolean;
  declare hideTrigger?: boolean;
  declare triggerIcon?: string;
  declare trigger: HTMLButtonElement;

  constructor(settings?: TriggerFieldSettings) {
    super(settings);
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    this.trigger = this.createTrigger();
    super.onRender(parent, before);
    this.element.classList.add('x-form-field-trigger-wrap');
    this.input.after(this.trigger);
  }

  override initEvents(): void {
    super.initEvents();
    // A press leaves the focus in the text.
    this.listen(this.trigger, 'mousedown', (event) => event.preventDefault());
    this.listen(this.trigger, 'click', (event) => this.pressTrigger(event));
    this.listen(this.input, 'click', (event) => {
      if (this.editable === false) this.pressTrigger(event);
    });
  }

  override onBlur(): void {
    this.triggerBlur();
    super.onBlur();
  }

  onTriggerClick(_event: Event): void {}

  /** Runs when the focus has left the field and all that it has opened. */
  protected triggerBlur(): void {}

  protected override showReadOnly(): void {
    const { input, trigger, readOnly, disabled, editable, hideTrigger } = this;
    input.readOnly = readOnly || editable === false;
    input.classList.toggle('x-trigger-noedit', editable === false);
    trigger.hidden = Boolean(hideTrigger || readOnly);
    trigger.disabled = Boolean(disabled);
  }

  /** Ignores the second click of a double one. A lookup asks the server before it opens, and would ask twice. */
  protected pressTrigger(event: MouseEvent): void {
    if (!this.takesInput() || isSecondTap(event)) return;
    if (!this.hasFocus) this.input.focus();
    this.onTriggerClick(event);
  }

  private createTrigger(): HTMLButtonElement {
    const trigger = document.createElement('button');
    trigger.type = 'button';
    trigger.className = 'x-form-trigger';
    // The arrow keys open the field, so Tab skips the trigger.
    trigger.tabIndex = -1;
    trigger.ariaLabel = frameworkText('LBL_OPEN', 'Open');
    trigger.append(createPicture(this.triggerIcon ?? 'flaticon-down-arrow2'));
    return trigger;
  }
}

registerType('trigger', TriggerField);
