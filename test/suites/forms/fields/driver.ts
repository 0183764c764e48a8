import type { Mode } from '#forms/contract/definition';
import type { FormManager } from '#forms/manager/formManager';
import type { FieldDriver, FormDriver } from '../driver';
import type { Feature, FieldKind } from './kind';

/** What the suite of the fields needs of a field, in addition to that of the forms. */
export interface ControlDriver extends FieldDriver {
  /** Taps and types like a user who wants to change the value, whether the field allows it or not. */
  attemptInput(): Promise<void>;
  /** Returns the element that a screen reader announces as the field. */
  control(): HTMLElement;
  label(): string;
  /** Returns the field's error messages. */
  messages(): string[];
}

/** Everything that the suite of the fields needs to know about a binding. */
export interface FieldsDriver extends FormDriver {
  field(form: FormManager, itemId: string, index?: number): ControlDriver;
  /** The item types that the binding does not draw. All others must pass their cases. */
  undrawn: Record<Mode, string[]>;
  /** The samples of item types whose shown or stored form differs in this binding. */
  samples?: Record<string, FieldKind['samples'] | undefined>;
  /** The features that item types lack in this binding only. */
  lacks?: Record<string, Feature[] | undefined>;
  /** The text that users see in an item without a value, for item types with a text of their own. */
  blanks?: Record<string, string | undefined>;
  /** Returns whether the element's id may also belong to other elements. Any other id must be unique. */
  repeatsIds?(element: Element): boolean;
  /** True if an item that is no longer read-only is also enabled again. */
  unlocksWithReadOnly?: boolean;
  /** The item types that never show their stored value in edit mode, but do show typed text. */
  hidesStored?: string[];
  /** The item types that also raise CHANGE when code sets a single value. */
  tellsCodeValue?: string[];
}
