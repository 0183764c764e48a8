import { publish } from '#core/registries/publish';
import { VFCR } from '#forms/formComponentRegistry';
import type { PlacedField } from '../../forms/placedItem';
import type { FieldTraits } from './fieldSettings';
import type { FormElements } from './formElements';

/**
 * Publishes a field class under its long name, and registers it for its component types. The traits
 * go onto its prototype, since the base needs them before the fields of a subclass are set.
 */
export function registerField(
  name: string,
  Field: new (config: PlacedField) => FormElements,
  types: string[],
  traits: Partial<FieldTraits> = {},
): void {
  Object.assign(Field.prototype, traits);
  publish(name, Field);
  for (const COMP_NAME of types)
    VFCR.registerFormCmp({ COMP_TYPE: 'FORM_FIELDS', COMP_NAME }, Field);
}
