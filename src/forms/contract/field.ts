import type { OptionRow } from './definition';

/** A binding that sizes its components by script lays them out again after a change. */
export interface Layable {
  ownerCt?: Layable;
  doLayout?(): void;
}

/**
 * A binding draws each item of a form as such a component. Each kind of item offers only some of
 * these members, so the framework asks before it calls one.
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
  /** Names the validation type in `VFVR` by which the next check judges the value. */
  dataType?: string;
  /** Holds the whole label without its marker, by which messages name the field. */
  elemLabel?: string;
  value?: unknown;
  /** Holds the options that the field offers now. */
  addData?: OptionRow[];
  /** Holds the message of the last check that failed. */
  ErrMsgDetail?: string;
  /** A sub-form's panel may keep its configuration here. */
  formData?: { xtype?: string };
  el?: { dom?: unknown };

  showItem?(): void;
  hideItem?(): void;
  show?(): void;
  hide?(): void;
  /** Returns false when the field or a container around it is hidden. */
  isVisible?(): boolean;
  enable?(): void;
  disable?(): void;
  isDisabled?(): boolean;
  setReadOnly?(isReadOnly: boolean): void;
  focus?(): void;
  doResize?(): void;

  /** With `false` the field only shows the value and does not write it to the model. */
  setValue?(value: unknown, updatesModel?: boolean): void;
  setFieldValue?(value: unknown): void;
  /** Hears that the field shows a single value which code has set. */
  noteCodeValue?(): void;
  /** Empties the field on the screen, and takes its mark away. Without it `setFieldValue` serves. */
  showCleared?(): void;
  /** Returns what an export is to print. A date field for input returns its stored text. */
  getScreenViewData?(): unknown;
  reset?(): void;

  /** Judges the value, and shows or clears the field's message. */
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

/** Draws a repeated sub-form. Its `items` are its rows. */
export interface MultiForm extends FormField {
  multiFormInd: true;
  items: ArrayLike<unknown>;
  findField(index: number, itemId: string): FormField | undefined;
  addNext(): void;
  removeAt(index: number): void;
  reset(): void;
}
