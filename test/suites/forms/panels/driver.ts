import type { FormManager } from '#forms/manager/formManager';
import type { FieldsDriver } from '../fields/driver';

/** A user sees this much of one tab, or of one step of a wizard. */
export interface TabDriver {
  /** Shows the title, and takes the taps. */
  head: HTMLElement;
  isOpen: boolean;
}

/** Holds what the suites of tabs and uploads know of a binding besides its fields. */
export interface PanelsDriver extends FieldsDriver {
  /** Lists the tabs or steps of a form, in their order. */
  tabs(form: FormManager): TabDriver[];
  /** Is the text of a wizard's button that leads back. */
  backText?: string;
  /** The user reads this at a mandatory upload panel without files, where it is not the usual message. */
  missingFilesText?: string;
  /** An upload succeeds although a row has gone with its file on the way. */
  succeedsWithoutRow?: boolean;
}
