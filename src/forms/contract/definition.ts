import type { Flag } from '#core/values/flags';

/** The server writes a number as a number or as a text. */
export type Count = number | string;

export type Mode = 'view' | 'edit';

/**
 * A single mode applies to the whole form. A map has a mode for each form id, and "global" for all
 * others.
 */
export type FormMode = Mode | Record<string, Mode | undefined>;

export interface OptionRow {
  rawKey: string | number;
  rawValue: string;
}

/** The option list of each choice item, by its item id. */
export type AdditionalData = Record<string, OptionRow[] | undefined>;

/** The server's description of an item, after its short keys have been expanded. */
export interface ItemDefinition {
  itemId?: string;
  /** A key of `TypeMap`, or "FORM" for a sub-form. */
  itemType?: string;
  formId?: string;
  parentId?: string;
  bundleKey?: string;
  channelId?: string;
  children?: ItemDefinition[];

  displayNmKey?: string;
  plainLbl?: string;
  hideLabel?: Flag | boolean;
  labelAlignType?: string;
  labelCharCount?: Count;

  layout?: string;
  anchor?: string;
  totalColumns?: Count;
  colSpan?: Count;
  rowSpan?: Count;
  columnType?: string;

  visibleInd?: Flag;
  editableInd?: Flag;
  readOnlyInd?: Flag;
  requiredInd?: Flag;
  conditionalInd?: Flag;
  containerInd?: Flag;
  ctxContainerInd?: Flag;
  collapsibelInd?: Flag;
  collapsibleFirstInd?: Flag;
  copyPasteInd?: Flag;
  helpInd?: Flag;
  highlightHolidaysInd?: Flag;
  lookupInd?: Flag;
  multiLangInd?: Flag;
  printReqInd?: Flag;
  resizableInd?: Flag;
  toggleInd?: Flag;
  validOnSwitchInd?: Flag;

  vType?: string;
  minLength?: Count;
  maxLength?: Count;
  maxNumLines?: Count;
  maxCharsPerLine?: Count;

  rawKeys?: (string | number)[];
  rawValues?: string[];
  includeSelectInd?: Flag;
  cacheDataInd?: Flag;
  categories?: unknown;
  dsViewId?: string;
  dsKeyColumnId?: string;
  dsValueColumnId?: string;

  appendCurrMode?: string;
  linkedCurrComp?: string;
  uploadFileFormats?: string;
  supportedMimeTypes?: string;

  widgetId?: string;
  widgetFunctionCode?: string;
  widgetProductCode?: string;
  widgetSubProductCode?: string;

  // The following members are for items that are forms.
  formInd?: Flag;
  formTitle?: string;
  formDesc?: string;
  formLogo?: string;
  /** With any number, even 0, the sub-form is repeated, and starts with that many rows. */
  initialMultiplicity?: Count;
  additionalData?: AdditionalData;
  /** The server calculates the option lists of these items for each opening. */
  addDataDrivenItems?: string[];
  /** The form's conditions, as JSON text. */
  jsonConf?: string;
}

export interface FormDefinition extends ItemDefinition {
  formId: string;
}
