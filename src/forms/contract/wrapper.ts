import type { FormManager } from '../manager/formManager';
import type { FormField, MultiForm } from './field';
import type { ProcessedForm } from './itemConfig';

/** Callers put this into their own element or container. */
export type WrapperPanel = HTMLElement;

export interface WrapperConfig {
  config: {
    fm: FormManager;
    cls?: string;
    itemId: string;
    autoScroll: false;
    border: false;
    frame: false;
    layout: 'anchor';
    boxMinWidth: number;
    defaults: { anchor: string };
    /** The wrapper calls `destroy` when it ends. */
    listeners: { destroy(): void };
  };
}

export interface FieldValue {
  id: string;
  value: unknown;
  index?: number;
  multiFormId?: string;
  managerScope?: FormManager;
}

/** Holds a form's panel, and finds its components for the manager. */
export interface FormWrapper {
  getItem(index: 0): WrapperPanel;
  hasChildren(): boolean;
  /** Attaches the panel, and then calls the manager's `finishRender`. */
  appendFormPanel(panel: unknown): void;
  /** The result holds at most one component. */
  findField(
    selector: 'name',
    itemId: string,
    index?: number,
    multiFormId?: string,
  ): FormField[] | null;
  findSubForms(): MultiForm[];
  /** Returns false if the wrapper leaves it to the manager to set each field. */
  setValues(values: FieldValue[], updatesModel: boolean): unknown;
  doFormValidation(): boolean;
  /** Draws a form that is added to the live one, where its `formConfig` says. */
  handleSubForm?(form: ProcessedForm): void;
  reset(): void;
  destroy(): void;
}

/** Draws the items of a processed form. Its first item is the form's element. */
export interface FormPanel {
  getItem(index: 0): unknown;
}
