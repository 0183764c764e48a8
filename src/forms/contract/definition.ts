import type { Flag } from '#core/values/flags';

/** The server sends numbers as numbers or as text. */
export type Count = number | string;

export type Mode = 'view' | 'edit';

/** One mode holds for the whole form. A map gives one for each form id, and "global" for the rest. */
export type FormMode = Mode | Record<string, Mode | undefined>;

export interface OptionRow {
  rawKey: string | number;
  rawValue: string;
}

/** Holds the option list of each choice item by its item id. */
export type AdditionalData = Record<string, OptionRow[] | undefined>;

/** The server describes an item so, once its short keys are expanded. */
export interface ItemDefinition {
  itemId?: string;
  /** Names an entry of `TypeMap`, or is "FORM" for a sub-form. */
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

  // An item that is a form has the following members too.
  formInd?: Flag;
  formTitle?: string;
  formDesc?: string;
  formLogo?: string;
  /** Any number, 0 too, makes the sub-form a repeated one, which starts with as many rows. */
  initialMultiplicity?: Count;
  additionalData?: AdditionalData;
  /** The server computes the option lists of these items anew for each opening. */
  addDataDrivenItems?: string[];
  /** Holds the form's conditions as JSON text. */
  jsonConf?: string;
}

export interface FormDefinition extends ItemDefinition {
  formId: string;
}
