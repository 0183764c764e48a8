import { registerType } from '../base/component';
import { TextField } from './textField';

/** A text field with a trigger, for scripts that say in `onTriggerClick` what it opens. */
export class TriggerField extends TextField {
  override onTriggerClick(_event: Event): void {}
}

registerType('trigger', TriggerField);
