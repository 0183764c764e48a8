import type { FormManager } from '#forms/manager/formManager';
import type { Exempt } from '../exemptions';

/** What a user sees of a field, and can do with it. */
export interface FieldDriver {
  /** Replaces the current text, and leaves the field. */
  enter(text: string): Promise<void>;
  /** Chooses files in an upload panel. */
  addFiles(...files: File[]): Promise<void>;
  shown(): string;
  /** Returns the error message, or an empty text. */
  message(): string;
  isShown(): boolean;
  isEnabled(): boolean;
}

/** What a user sees of an open container. */
export interface ContainerDriver {
  title(): string;
  /** Returns the action buttons in their order on the screen. */
  buttons(): HTMLElement[];
}

/** Everything that the form suites need to know about a binding's markup. */
export interface FormDriver extends Exempt {
  binding: string;
  /** Finds a field, or with an index the field in that row of its repeated sub-form. */
  field(form: FormManager, itemId: string, index?: number): FieldDriver;
  /** Returns the open containers, the oldest first. */
  containers(): ContainerDriver[];
}
