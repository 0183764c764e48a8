import { publish } from '#core/registries/publish';
import type { FormField } from '#forms/contract/field';
import { formPanelType } from '#forms/definitions/typeMap';
import { VFCR } from '#forms/formComponentRegistry';
import type { FieldConfig } from '../base/fieldConfig';
import type { PanelConfig } from './lazyFormPanel';

/** A container puts this element of a field into its own. */
interface DrawnField extends FormField {
  getComponentDOM(): HTMLElement;
}

type FieldClass = new (config: FieldConfig) => DrawnField;

/** The bindings that share these fields register a class under its component type alone. */
interface Classes {
  registerFormCmp(criteria: { COMP_TYPE: string }, Field: FieldTable[number][1]): void;
  getFormCmp(criteria: { COMP_TYPE: string }): FieldClass | undefined;
}

const classes = VFCR as unknown as Classes;

export const fieldClassOf = (type: string): FieldClass | undefined =>
  classes.getFormCmp({ COMP_TYPE: type });

/** Returns the class for a form and for every form inside it, which puts its own elements into the page. */
export const formPanelClass = () =>
  fieldClassOf(formPanelType) as unknown as (new (config: PanelConfig) => FormField) | undefined;

/** Says for each class under which name scripts find it, and which component types it draws. */
export type FieldTable = [
  name: string,
  Field: new (config: never) => DrawnField,
  types: string[],
][];

export function registerFields(table: FieldTable): void {
  for (const [name, Field, types] of table) {
    publish(`vq.lib.formElement.${name}`, Field);
    for (const COMP_TYPE of types) classes.registerFormCmp({ COMP_TYPE }, Field);
  }
}
