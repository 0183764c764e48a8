import type { Mode } from '#forms/contract/definition';
import type { FormManager } from '#forms/manager/formManager';
import type { FieldDriver, FormDriver } from '../driver';
import type { Feature, FieldKind } from './kind';

/** The suite of the fields sees this much more of a field than that of the forms. */
export interface ControlDriver extends FieldDriver {
  /** Taps and types as a user would who wants to change the value, whether the field lets them or not. */
  attemptInput(): Promise<void>;
  /** Returns the element that a screen reader announces as the field. */
  control(): HTMLElement;
  label(): string;
  /** Lists the error messages that the field holds. */
  messages(): string[];
}

/** Holds all that the suite of the fields knows of a binding. */
export interface FieldsDriver extends FormDriver {
  field(form: FormManager, itemId: string, index?: number): ControlDriver;
  /** Names the item types that the binding does not draw. Any other must pass its cases. */
  undrawn: Record<Mode, string[]>;
  /** Holds the samples of item types that the binding shows or stores in a form of its own. */
  samples?: Record<string, FieldKind['samples'] | undefined>;
  /** Holds what item types can't do in this binding alone. */
  lacks?: Record<string, Feature[] | undefined>;
  /** Holds what the user reads in an item without a value, by item types that differ in it. */
  blanks?: Record<string, string | undefined>;
  /** Says which elements bear an id that others of the page have, too. Any other id stands once. */
  repeatsIds?(element: Element): boolean;
  /** An item that is no longer read-only is not disabled any more, either. */
  unlocksWithReadOnly?: boolean;
  /** Names the item types whose stored value never shows in edit mode. What the user types does. */
  hidesStored?: string[];
  /** Names the item types that raise CHANGE for a single value set by code, too. */
  tellsCodeValue?: string[];
}
