import type { ComponentSettings } from '../base/component';

/** Where a message shows: in a tip, at an icon beside the field, or below the field, which has the icon, too. */
export type MessagePlace = 'tip' | 'side' | 'below';

export interface FieldSettings extends ComponentSettings {
  value?: unknown;
  readOnly?: boolean;
  tabIndex?: number;
  fieldLabel?: string;
  marker?: 'none' | 'required' | 'conditional';
  /** The class of an icon before the label. */
  iconCls?: string;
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
