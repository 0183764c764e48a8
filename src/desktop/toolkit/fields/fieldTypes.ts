import type { ComponentSettings } from '../base/component';

/** Where a message shows: in a tip, or at an icon beside the field. */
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
