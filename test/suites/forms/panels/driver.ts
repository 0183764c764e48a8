import type { FormManager } from '#forms/manager/formManager';
import type { FieldsDriver } from '../fields/driver';

/** What a user sees of a tab, or of a step in a wizard. */
export interface TabDriver {
  /** The element with the title, which can be tapped. */
  head: HTMLElement;
  isOpen: boolean;
}

/** Everything that the suites of tabs and uploads need to know about a binding, besides its fields. */
export interface PanelsDriver extends FieldsDriver {
  /** Returns the tabs or steps of a form, in their order. */
  tabs(form: FormManager): TabDriver[];
  /** The text of a wizard's button for the earlier step. */
  backText?: string;
  /** The message of a mandatory upload panel without files, if it is not the usual one. */
  missingFilesText?: string;
  /** True if an upload succeeds although a row was removed with its file meanwhile. */
  succeedsWithoutRow?: boolean;
}
