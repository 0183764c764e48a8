import { publish } from '#core/registries/publish';
import { registerType } from '../../toolkit/base/component';
import { RadioGroup } from '../../toolkit/fields/radioGroup';
import { optionGroup } from '../choice/optionGroup';

/** Shows all its options, and stores the key of the one that is chosen. */
export class FormRadioGroup extends optionGroup(RadioGroup) {
  /** In the model, null stands for no choice. Code that gives it to the group itself changes nothing. */
  override showGiven(value: unknown): void {
    super.showGiven(value ?? '');
  }
}

registerType('wux-radiogroup', FormRadioGroup);
publish('varnel.formElement.radiogrp', FormRadioGroup);
