import type { FormManager } from '../manager/formManager';
import type { FormModel } from '../model/formModel';
import type { FormScreenView } from '../screenView/formScreenView';
import type { Count, FormMode, ItemDefinition, Mode, OptionRow } from './definition';

/** Business code may lay these over an item's definition, from its PRE_INITIALIZE handler. */
export interface ItemOverrides extends ItemDefinition {
  mode?: Mode;
  itemCls?: string;
  disabled?: boolean;
  height?: number;
  /** These bound a date or a number. */
  minValue?: Count;
  maxValue?: Count;
  value?: unknown;
  /** Takes the place of the item's own options. */
  addData?: OptionRow[];
  /** Names the tab that a tab panel opens first: by form id, item id or position from 0. */
  defaultActiveTab?: Count | null;
  /** The first entry holds settings for single boxes of a check-box group, by their keys. */
  preConfig?: Record<string, { checked?: boolean; disabled?: boolean } | undefined>[];
  /** Only a binding that draws with a toolkit reads these. */
  hidden?: boolean;
  cls?: string;
  maxSelection?: number;
}

/** Holds the overrides by item id, and those of a sub-form by its form id. */
export type PreInitConfig = Record<string, ItemOverrides | undefined>;

/** A binding builds one component from this. */
export interface ItemConfig extends ItemOverrides {
  formId: string;
  /** A sub-form has the id of the form around it here. */
  parentformId?: string;
  /** Selects the class in `VFCR`. An item of an unknown type has none. */
  xtype?: string;
  mode: Mode;
  /** A table of rows has its mode here too, unless nobody has set one for it or around it. */
  givenMode?: Mode;
  /** A form or a tab panel has the alignment of the labels within it here. */
  labelAlign?: string;
  formatLabel: string;
  children?: ItemConfig[];

  manager: FormManager;
  model: FormModel;
  screenView: FormScreenView;
  preInitConfig?: PreInitConfig | null;

  // The items of a repeated row have the following members too.
  multiInd?: boolean;
  index?: number;
  multiFormId?: string;
}

/** Describes a form that is added to a live one. */
export interface PushedForm {
  formId: string;
  mode?: FormMode;
  direction?: 'TOP' | 'BOTTOM';
}

/** The renderer makes this of a definition, and the binding's form panel is built from it. */
export interface ProcessedForm {
  formTitle?: string;
  formDesc?: string;
  formLogo?: string;
  bundleKey?: string;
  layoutConf: { layout?: string; totalColumns?: Count };
  formData: ItemConfig;
  formConfig?: PushedForm;
  /** The manager puts itself here before it hands the record to the binding. */
  scope?: FormManager;
}
