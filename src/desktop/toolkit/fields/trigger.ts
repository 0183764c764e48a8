import { isSecondTap } from '#core/events/secondTap';
import { frameworkText } from '#core/texts/frameworkText';
import { createPicture } from '../base/picture';
import type { TextField } from './textField';

export interface TriggerSettings {
  /** If false, the user can only pick a value, and a click on the text counts as one on the trigger. */
  editable?: boolean;
  hideTrigger?: boolean;
  /** The name of the trigger's picture. */
  triggerIcon?: string;
}

/** Puts the trigger behind the text of a field that isn't on the page yet. */
export function addTrigger(field: TextField): void {
  const trigger = document.createElement('button');
  trigger.type = 'button';
  trigger.className = 'x-form-trigger';
  // The arrow keys open the field, so Tab skips the trigger.
  trigger.tabIndex = -1;
  trigger.ariaLabel = frameworkText('LBL_OPEN', 'Open');
  trigger.append(createPicture(field.triggerIcon ?? 'flaticon-down-arrow2'));
  field.trigger = trigger;
  field.element.classList.add('x-form-field-trigger-wrap');
  field.input.after(trigger);
}

export function listenToTrigger(field: TextField): void {
  const { input, trigger } = field;
  // A press leaves the focus in the text.
  field.listen(trigger, 'mousedown', (event) => event.preventDefault());
  field.listen(trigger, 'click', (event) => pressTrigger(field, event));
  field.listen(input, 'click', (event) => {
    if (field.editable === false) pressTrigger(field, event);
  });
}

/** Ignores the second click of a double one. A lookup asks the server before it opens, and would ask twice. */
export function pressTrigger(field: TextField, event: MouseEvent): void {
  if (!field.takesInput() || isSecondTap(event)) return;
  if (!field.hasFocus) field.input.focus();
  field.onTriggerClick?.(event);
}

/** Shows whether the user can type, and whether there is anything to press. */
export function showTriggerState(field: TextField): void {
  const { input, trigger, readOnly, disabled, editable, hideTrigger } = field;
  input.readOnly = readOnly || editable === false;
  input.classList.toggle('x-trigger-noedit', editable === false);
  trigger.hidden = Boolean(hideTrigger || readOnly);
  trigger.disabled = Boolean(disabled);
}
