import { publish } from '#core/registries/publish';
import { registerType } from '../../toolkit/base/component';
import { RadioGroup as ToolkitRadioGroup } from '../../toolkit/fields/radioGroup';
import { optionGroup } from '../choice/optionGroup';

/** Shows all its options, and stores the key of the one that is chosen. */
export class RadioGroup extends optionGroup(ToolkitRadioGroup) {}

registerType('wux-radiogroup', RadioGroup);
publish('varnel.formElement.radiogrp', RadioGroup);
