import type { FormManager } from '#forms/manager/formManager';
import type { Exempt } from '../exemptions';

/** A user sees this much of one field, and does this with it. */
export interface FieldDriver {
  /** Types a text in place of the present one, and leaves the field. */
  enter(text: string): Promise<void>;
  /** Chooses files in an upload panel. */
  addFiles(...files: File[]): Promise<void>;
  shown(): string;
  /** Returns the error message, or the empty text. */
  message(): string;
  isShown(): boolean;
  isEnabled(): boolean;
}

/** A user sees this much of one open container. */
export interface ContainerDriver {
  title(): string;
  /** Lists the action buttons in their order on the screen. */
  buttons(): HTMLElement[];
}

/** Holds all that the form suites know of a binding's markup. */
export interface FormDriver extends Exempt {
  binding: string;
  /** With an index it finds the field in that row of its repeated sub-form. */
  field(form: FormManager, itemId: string, index?: number): FieldDriver;
  /** Lists the open containers, oldest first. */
  containers(): ContainerDriver[];
}
