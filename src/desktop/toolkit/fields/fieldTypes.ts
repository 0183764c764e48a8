import type { Component, ComponentSettings } from '../base/component';

/** A message shows in a tip, or at an icon beside the field. */
export type MessagePlace = 'tip' | 'side';

export interface FieldSettings extends ComponentSettings {
  value?: unknown;
  readOnly?: boolean;
  tabIndex?: number;
  fieldLabel?: string;
  marker?: 'none' | 'required' | 'conditional';
  hideLabel?: boolean;
  labelSeparator?: string;
  labelWidth?: number;
  labelStyle?: string;
  itemCls?: string;
  allowBlank?: boolean;
  blankText?: string;
  invalidText?: string;
  validateOnBlur?: boolean;
  validateOnKey?: boolean;
  messagePlace?: MessagePlace;
}

/** Forms and layouts know a field by these members. */
export interface FieldLike extends Component {
  readonly isFormField: true;
  /** Its value is a list. */
  readonly holdsList?: boolean;
  readOnly?: boolean;
  fieldLabel?: string;
  marker?: FieldSettings['marker'];
  /** Is what `reset` returns to. */
  resetValue: unknown;
  getName(): string;
  getValue(): unknown;
  /** Changes only what the user sees, and fires no "change". */
  setValue(value: unknown): this;
  getText(): string;
  setText(text: string): void;
  setFieldLabel(text: string): void;
  setReadOnly(isReadOnly: boolean): void;
  reset(): void;
  validate(): boolean;
  isValid(): boolean;
  markInvalid(message?: string): void;
  clearInvalid(): void;
  getMessage(): string;
}
