/*
 * Maps the type of a form item to the name of the component that draws it, one name for reading
 * and one for editing. A lookup takes the item type first and the mode second, and the key has to
 * match exactly, including its upper case and hyphens. A type without an entry gives undefined,
 * which the declared type makes callers handle before they pick a mode. Forms have no entry here,
 * since their single component name is a constant of its own. Importing the module also publishes
 * the table.
 */
import { publish } from '#core/registries/publish';
import type { Mode } from '../contract/definition';

/**
 * For item types whose component is the same in both modes: both('wux-label') gives { view:
 * 'wux-label', edit: 'wux-label' }. Each call creates a new record, so a change to one entry
 * leaves the others as they are.
 */
const both = (type: string) => ({ view: type, edit: type });

/**
 * The component type of each item type, for both modes. Bindings register their classes under these
 * names.
 */
export const TypeMap: Record<string, Record<Mode, string> | undefined> = {
  TEXT: { view: 'wux-staticfield', edit: 'wux-textfield' },
  'EMPTY-FIELD': both('wux-emptyfield'),
  AMOUNT: { view: 'wux-staticamountfield', edit: 'wux-amountfield' },
  LOOKUP: { view: 'wux-staticfield', edit: 'wux-editablelookup' },
  TEXTAREA: { view: 'wux-statictextarea', edit: 'wux-textarea' },
  'FIELD-SET': both('wux-fieldset'),
  COMBO: { view: 'wux-staticcombobox', edit: 'wux-combobox' },
  ICONCOMBO: { view: 'wux-staticcombobox', edit: 'wux-iconcombobox' },
  CHECKBOX_GROUP: { view: 'wux-checkboxgroupstaticfield', edit: 'wux-checkboxgroup' },
  RADIO_GROUP: { view: 'wux-radiogroupstaticfield', edit: 'wux-radiogroup' },
  DATE: { view: 'wux-staticdatefield', edit: 'wux-datefield' },
  INFOPANEL: both('wux-panel'),
  PANEL: both('wux-lazzypanel'),
  FORMCOMPOSIT: both('wux-compositefield'),
  LABEL: both('wux-label'),
  BUTTON: both('wux-button'),
  HIDDEN: both('wux-hidden'),
  WIDGET: both('wux-widgetpanel'),
  SPINNER: { view: 'wux-staticfield', edit: 'wux-spinnerfield' },
  'EMPTY-CELL': both('wux-emptycell'),
  TITLE: both('wux-title'),
  TABPANEL: both('wux-tabpanel'),
  ITEMSELECTOR: { view: 'wux-staticitemselector', edit: 'wux-itemselector' },
  UPLOADPANEL: { view: 'vq-staticuploadpanel', edit: 'wux-fileuploadpanel' },
  HTMLEDITOR: both('wux-htmleditor'),
  LINE: both('wux-line'),
  INDPNDNT_LKUP: { view: 'wux-emptycell', edit: 'wux-lookup' },
  LOGO: both('wux-logo'),
  HYPERLINK: both('wux-hyperlink'),
  PASSWORD: { view: 'wux-staticfield', edit: 'wux-passwordfield' },
  AUTO_SUGGEST: { view: 'wux-staticcombobox', edit: 'wux-autoSuggest' },
  IMAGEPANEL: both('wux-imagepanel'),
  RATE_FIELD: { view: 'wux-displayratefield', edit: 'wux-ratefield' },
  DISPLAYFIELD: both('wux-displayfield'),
  MAND_TEXT: both('wux-mandatoryText'),
  COND_MAND_TEXT: both('wux-conditionalMandatoryText'),
  CHECKBOX: both('wux-checkbox'),
  'EMPTY-ROW': both('wux-rowclear'),
  MUL_SEL_COMBO: { view: 'wux-staticmultiselectcombobox', edit: 'wux-multiselectcombobox' },
  SLIDER_FIELD: both('wux-sliderfield'),
  COLOR_FIELD: { view: 'wux-staticfield', edit: 'wux-colorfield' },
  IMAGE_PICKER: both('wux-ImagePicker'),
  TOGGLE: both('vq-toggle'),
  DESIGNER_PANEL: both('designer-lazzyformpanel'),
  WIDGET_CAROUSEL: both('varnel-widgetcarousel'),
  MULTI_FORM: both('vq-multiform'),
};

/** The component type of forms and sub-forms, in both modes. */
export const formPanelType = 'wux-lazzyformpanel';

// This has to come after the table, because a const cannot be read before its declaration has run.
// The published name is a text of its own and does not follow a renaming of the constant.
publish('vq.form.TypeMap', TypeMap);
