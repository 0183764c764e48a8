import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { VFCR } from '#forms/formComponentRegistry';
import { AmountField } from '#kit/fields/amount/amountField';
import { RateField } from '#kit/fields/amount/rateField';
import { StaticAmountField } from '#kit/fields/amount/staticAmountField';
import { AutoSuggest } from '#kit/fields/autoSuggest/autoSuggest';
import { addFieldOperations } from '#kit/fields/base/fieldOperations';
import { CheckBox } from '#kit/fields/checkBox/checkBox';
import { CheckBoxGroup } from '#kit/fields/checkBoxGroup/checkBoxGroup';
import { ComboBox } from '#kit/fields/comboBox/comboBox';
import { Calendar, CalendarWidget } from '#kit/fields/date/calendar';
import { DateField } from '#kit/fields/date/dateField';
import { type FieldTable, registerFields } from '#kit/fields/form/fieldClasses';
import { FormPanel } from '#kit/fields/form/formPanel';
import { LibFormWrapper } from '#kit/fields/form/formWrapper';
import { LazzyFormPanel } from '#kit/fields/form/lazyFormPanel';
import { IconComboBox } from '#kit/fields/iconComboBox/iconComboBox';
import { ItemSelector } from '#kit/fields/itemSelector/itemSelector';
import { EditableLookup } from '#kit/fields/lookup/editableLookup';
import { MultiSelectComboBox } from '#kit/fields/multiSelect/multiSelectComboBox';
import { RadioGroup } from '#kit/fields/radioGroup/radioGroup';
import { SliderField } from '#kit/fields/slider/sliderField';
import { SpinnerField } from '#kit/fields/spinner/spinnerField';
import { StaticField } from '#kit/fields/static/staticField';
import { TextField } from '#kit/fields/text/textField';
import { Toggle } from '#kit/fields/toggle/toggle';
import { BrowseButton } from '#kit/fields/upload/browseButton';
import { FileUploadPanel } from '#kit/fields/upload/fileUploadPanel';
import { WidgetPanel } from '#kit/fields/widgetPanel/widgetPanel';
import './binding';

const fields: FieldTable = [
  ['wuxAmountField', AmountField, ['wux-amountfield']],
  ['wuxRateField', RateField, ['wux-ratefield']],
  ['StaticAmountField', StaticAmountField, ['wux-staticamountfield']],
  ['wuxDateField', DateField, ['wux-datefield']],
  ['wuxSliderField', SliderField, ['wux-sliderfield']],
  ['wuxSpinnerField', SpinnerField, ['wux-spinnerfield']],
  ['LazzyFormPanel', LazzyFormPanel, ['wux-lazzyformpanel']],
  ['wuxStaticField', StaticField, ['wux-staticfield']],
  ['wuxitemselector', ItemSelector, ['wux-itemselector']],
  ['wuxComboBox', ComboBox, ['wux-combobox', 'wux-autoSuggestCombo']],
  ['wuxiconcombobox', IconComboBox, ['wux-iconcombobox']],
  ['wuxMultiselectComboBox', MultiSelectComboBox, ['wux-multiselectcombobox']],
  ['wuxCheckBoxGroup', CheckBoxGroup, ['wux-checkboxgroup']],
  ['wuxCheckBox', CheckBox, ['wux-checkbox']],
  ['wuxToggle', Toggle, ['vq-toggle']],
  ['wuxRadioGroup', RadioGroup, ['wux-radiogroup']],
  ['wuxAutoSuggest', AutoSuggest, ['wux-autoSuggest']],
  ['EditableLookup', EditableLookup, ['wux-editablelookup', 'wux-lookup']],
  ['wuxWidgetPanel', WidgetPanel, ['wux-widgetpanel']],
  ['wuxTextField', TextField, ['wux-textfield', 'wux-colorfield']],
  ['wuxfileuploadpanel', FileUploadPanel, ['wux-fileuploadpanel']],
  ['wuxBrowseButton', BrowseButton, ['wux-browsebutton']],
];

registerFields(fields);

publish('init.calendar', CalendarWidget);
publish('vq.lib.calendar', Calendar);

publish('vq.lib.FormPanel', FormPanel);
VLCR.registerCmp({ COMP_TYPE: 'FORM_PANEL' }, FormPanel);
publish('vq.lib.LibFormWrapper', LibFormWrapper);
VLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, LibFormWrapper);

/** Field classes of business code may lack operations that a form calls on every field. */
const { registerFormCmp } = VFCR;
Object.assign(VFCR, {
  addJqmAPIs: addFieldOperations,
  registerFormCmp(criteria: never, Field: never) {
    addFieldOperations(Field);
    registerFormCmp(criteria, Field);
  },
});
