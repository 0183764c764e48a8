import type { FormManager } from '../manager/formManager';
import type { Row } from '../manager/liveForm';
import type { NamedFile, UnsentFile } from '../uploads/uploadAnswer';
import type { FormField, Layable, MultiForm } from './field';
import type { ItemConfig, ProcessedForm } from './itemConfig';

/** Callers add this to their own element or container. */
export type WrapperPanel = HTMLElement & Layable;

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

/** The configuration of the panel that draws a form without a form panel around it. */
export interface LazyPanelConfig
  extends Pick<ItemConfig, 'bundleKey' | 'itemId' | 'model' | 'preInitConfig' | 'screenView'> {
  xtype: 'wux-lazzyformpanel';
  formId?: string;
  formData: ItemConfig;
  fm: FormManager;
  manager: FormManager;
  lazzyFormPanel: true;
  defaults: { layout: string; anchor: string };
  /** The panel calls `afterrender` once it is on the screen. */
  listeners: { afterrender(): void };
}

export interface FocusedField {
  itemId?: string;
  index?: number;
  formId?: string;
}

/** Says in a form that a part of it has not come, and offers to load that again. */
export interface FailedPart {
  /** True as long as this shows. */
  readonly isTold: boolean;
  tell(): void;
  end(): void;
}

/** Holds a form's panel, and finds its components for the manager. */
export interface FormWrapper {
  getItem(index: 0): WrapperPanel;
  hasChildren(): boolean;
  /** Returns the element that holds all fields, once it is drawn. The notices of failed loads stand beside it. */
  getFormElement?(): HTMLElement | undefined;
  /** A definition is missed below the form, or in its place, and the data of all fields above them. */
  createFailedLoad?(loadAgain: () => void, isAbove?: boolean): FailedPart;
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
  /** Returns false if the manager has to set each field itself. */
  setValues(values: FieldValue[], updatesModel: boolean): unknown;
  doFormValidation(): boolean;
  /** The returned function says whether code has led the user to another field of the form since. */
  watchFocus?(): () => boolean;
  /** Gives the focus to the first marked field, unless `doFormValidation` has done so. */
  showFirstFault?(): void;
  /** Draws a form that is added to the live one. Its `formConfig` defines the position. */
  handleSubForm?(form: ProcessedForm): void;
  /** If a wrapper does not have this, a lazy form also gets a form panel. */
  addLazyPanel?(config: LazyPanelConfig): void;
  removeForm?(panel: FormField): void;

  setActiveTab?(tabPanelId: string | null, formId: string, ...row: Row): void;
  setEnabledTabs?(tabPanelId: string, formIds: string[], isEnabled: boolean, ...row: Row): void;
  addTab?(tabPanelId: string, tab: { formId: string }, ...row: Row): void;
  removeTab?(tabPanelId: string, formId: string, ...row: Row): void;
  setAreaExpanded?(itemIds: string[], isExpanded: boolean, ...row: Row): void;
  createSliderThumbs?(slider: FormField, count: number): unknown;
  /**
   * Shows that the form's files are being sent, unless their panels do that themselves. The
   * returned function runs at the end, with the files that have not been stored.
   */
  showUpload?(): (left: UnsentFile<NamedFile>[]) => void;
  /** Either the form panel or the wrapper itself stores which field had the focus last. */
  getFormPanel?(): { lastFocussedField?: unknown } | undefined;
  setLastFocussedField?(field: FocusedField): void;
  getLastFocussedField?(): FocusedField | undefined;
  doLayout?(): void;
  /**
   * Returns the binding's own form object, if it has one. It is passed to the callbacks of a failed
   * submission.
   */
  getForm?(): unknown;
  /**
   * Returns the title of the container around the form. An export uses it if it has no title of its
   * own.
   */
  getTitleAround?(): string | undefined;
  reset(): void;
  destroy(): void;
}

/** Draws the items of a processed form. Its first item is the form's element. */
export interface FormPanel {
  getItem(index: 0): unknown;
}
