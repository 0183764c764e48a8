import type { FormManager } from '../manager/formManager';
import type { FormModel } from '../model/formModel';
import type { FormScreenView } from '../screenView/formScreenView';
import type { Count, FormMode, ItemDefinition, Mode, OptionRow } from './definition';

/**
 * Business code may override these members of an item's definition in its PRE_INITIALIZE handler.
 */
export interface ItemOverrides extends ItemDefinition {
  mode?: Mode;
  itemCls?: string;
  disabled?: boolean;
  height?: number;
  /** The limits of a date or a number. */
  minValue?: Count;
  maxValue?: Count;
  value?: unknown;
  /** A field that only shows its value shows this text if there is none. */
  emptyValue?: string;
  /** Replaces the item's own options. */
  addData?: OptionRow[];
  /** The tab that a tab panel opens first: its form id, item id or index. */
  defaultActiveTab?: Count | null;
  /** The first entry has settings for the check boxes of a group, by their keys. */
  preConfig?: Record<string, { checked?: boolean; disabled?: boolean } | undefined>[];
  /** Only bindings that draw with a toolkit read these. */
  hidden?: boolean;
  cls?: string;
  maxSelection?: number;
}

/** The overrides by item id, and those of a sub-form by its form id. */
export type PreInitConfig = Record<string, ItemOverrides | undefined>;

/** The configuration with which a binding builds one component. */
export interface ItemConfig extends ItemOverrides {
  formId: string;
  /** For a sub-form, this is the id of the form around it. */
  parentformId?: string;
  /** Selects the class in `VFCR`. An item of an unknown type has none. */
  xtype?: string;
  mode: Mode;
  /** The mode of a table of rows, if it has been set for the table or for a container around it. */
  givenMode?: Mode;
  /** The alignment of the labels inside a form or a tab panel. */
  labelAlign?: string;
  formatLabel: string;
  children?: ItemConfig[];
  /** Says where a form goes that is added to a live one. */
  insertDirection?: PushedForm['direction'];

  manager: FormManager;
  model: FormModel;
  screenView: FormScreenView;
  preInitConfig?: PreInitConfig | null;

  // The following members are for items in a repeated row.
  multiInd?: boolean;
  index?: number;
  multiFormId?: string;
}

/** A form that is added to a live one. */
export interface PushedForm {
  formId: string;
  mode?: FormMode;
  direction?: 'TOP' | 'BOTTOM';
}

/** The renderer's result for a definition, with which the binding builds its form panel. */
export interface ProcessedForm {
  formTitle?: string;
  formDesc?: string;
  formLogo?: string;
  bundleKey?: string;
  layoutConf: { layout?: string; totalColumns?: Count };
  formData: ItemConfig;
  formConfig?: PushedForm;
  /** The manager sets this to itself before it passes the record to the binding. */
  scope?: FormManager;
}
