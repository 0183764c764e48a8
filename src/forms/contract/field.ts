import type { OptionRow } from './definition';

/** If a binding sizes its components with scripts, it lays them out again after a change. */
export interface Layable {
  ownerCt?: Layable;
  doLayout?(): void;
}

/**
 * A binding draws each item of a form as such a component. Each kind of item has only some of these
 * members, so the framework checks for a member before it calls it.
 */
export interface FormField extends Layable {
  xtype?: string;
  itemId?: string;
  itemType?: string;
  formId?: string;
  bundleKey?: string;
  isFormField?: boolean;
  triggerField?: boolean;
  allowBlank?: boolean;
  /** The type in `VFVR` for the next check of the value. */
  dataType?: string;
  /** The complete label without its marker. Messages use it. */
  elemLabel?: string;
  value?: unknown;
  /** The options that the field offers now. */
  addData?: OptionRow[];
  /** The message of the last failed check. */
  ErrMsgDetail?: string;
  /** The panel of a sub-form may have its configuration here. */
  formData?: { xtype?: string };
  el?: { dom?: unknown };

  showItem?(): void;
  hideItem?(): void;
  show?(): void;
  hide?(): void;
  /** Returns false if the field or a container around it is hidden. */
  isVisible?(): boolean;
  enable?(): void;
  disable?(): void;
  isDisabled?(): boolean;
  setReadOnly?(isReadOnly: boolean): void;
  /** A form that is still opening leaves the keyboard to a user who types outside of it. */
  focus?(): void;
  doResize?(): void;

  /** With `false`, the field only shows the value, and does not write it to the model. */
  setValue?(value: unknown, updatesModel?: boolean): void;
  setFieldValue?(value: unknown): void;
  /** Runs when the field shows a single value that code has set. */
  noteCodeValue?(): void;
  /**
   * Empties the field on the screen, and removes its error. If a field does not have this,
   * `setFieldValue` is used.
   */
  showCleared?(): void;
  /** Returns the text for an export. An editable date field returns its stored text. */
  getScreenViewData?(): unknown;
  /** Records that text for the next export. */
  updateScreenViewData?(): void;
  reset?(): void;

  /** Checks the value, and shows or removes the field's message. */
  validate?(): boolean;
  markInvalid?(message?: string): void;
  clearInvalid?(): void;

  updateComboRawStore?(keys: unknown[], values: unknown[]): void;
  rePopulateAdditionaldata?(rows: OptionRow[]): void;
  getDisplayValue?(key: unknown): unknown;
  getStoreCount?(): number;

  setMinValue?(value: unknown): void;
  setMaxValue?(value: unknown): void;
  setStepValue?(step: unknown): void;
  setdefaultValue?(value: unknown): void;
  setDecimalPrecision?(precision: number | string): void;
  setDisabledDates?(dates: unknown, text?: string): void;
  setDisabledDatesText?(text: string): void;

  setFieldLabel?(label: string): void;
  setTitle?(title: string): void;
  addClass?(className: string): void;
  removeClass?(className: string): void;
  addCustomLayout?(layoutType: string): void;
  displayMenu?(itemId: string, menu: object): unknown;
  refreshWidgetData?(): void;
  getComponentDOM?(): unknown;
}

/** The rows of a long form whose fields are drawn by and by. The model has their values from the start. */
export interface LaterRows {
  isWaiting(index: number): boolean;
  /** Runs a step at once, or when the fields of the row are there. The row may have another index by then. */
  whenDrawn(index: number, step: (index: number) => void): void;
  drawAll(): void;
}

/** Draws a repeated sub-form. Its `items` are its rows. */
export interface MultiForm extends FormField {
  multiFormInd: true;
  items: ArrayLike<unknown>;
  /** Stands for all fields of the rows that only a window shows. */
  details?: FormField;
  /** Draws the fields of the row first, if they are still to come. */
  findField(index: number, itemId: string): FormField | undefined;
  /** A binding that draws all rows at once has none of these. */
  laterRows?: LaterRows;
  addNext(): void;
  removeAt(index: number): void;
  reset(): void;
}
