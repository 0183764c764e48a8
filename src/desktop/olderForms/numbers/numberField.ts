/*
 * Combines the toolkit's number field with what `olderField` adds for the kind "number", and makes
 * the class available under a type name and a path.
 */
import { publish } from '#core/registries/publish';
import { registerType } from '../../toolkit/base/component';
import {
  type NumberFieldSettings,
  NumberField as ToolkitNumberField,
} from '../../toolkit/fields/numberField';
import { olderField } from '../base/olderField';

export class NumberField extends olderField(ToolkitNumberField, 'number') {
  constructor(settings?: NumberFieldSettings) {
    super(settings);
  }
}

registerType('quorvel-numberfield', NumberField);
publish('vq.formelement.NumberField', NumberField);
