/*
 * Derives a number field for older forms from the toolkit's own, through `olderField`, and
 * registers it so that it can be found by type or path.
 */
import { publish } from '#core/registries/publish';
import { registerType } from '../../toolkit/base/component';
import { NumberField, type NumberFieldSettings } from '../../toolkit/fields/numberField';
import { olderField } from '../base/olderField';

export class OlderNumberField extends olderField(NumberField, 'number') {
  constructor(settings?: NumberFieldSettings) {
    super(settings);
  }
}

registerType('quorvel-numberfield', OlderNumberField);
publish('vq.formelement.NumberField', OlderNumberField);
