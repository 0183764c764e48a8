import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { VFCR } from '#forms/formComponentRegistry';
import { AmountField } from '#kit/fields/amount/amountField';
import { RateField } from '#kit/fields/amount/rateField';
import { StaticAmountField } from '#kit/fields/amount/staticAmountField';
import { AutoSuggest } from '#kit/fields/autoSuggest/autoSuggest';
import { completeFieldClass } from '#kit/fields/base/plainField';
import { Button } from '#kit/fields/button/button';
import { CheckBox } from '#kit/fields/checkBox/checkBox';
import { CheckBoxGroup } from '#kit/fields/checkBoxGroup/checkBoxGroup';
import { ComboBox } from '#kit/fields/comboBox/comboBox';
import { CompositeField } from '#kit/fields/composite/composite';
import { Calendar, CalendarWidget } from '#kit/fields/date/calendar';
import { DateField } from '#kit/fields/date/dateField';
import { WUXFormComponents } from '#kit/fields/demo/formComponents';
import { FieldSet } from '#kit/fields/fieldSet/fieldSet';
import { type FieldTable, registerFields } from '#kit/fields/form/fieldClasses';
import { FormPanel } from '#kit/fields/form/formPanel';
import { LibFormWrapper } from '#kit/fields/form/formWrapper';
import { LazzyFormPanel } from '#kit/fields/form/lazyFormPanel';
import { HiddenField } from '#kit/fields/hidden/hiddenField';
import { HtmlEditor } from '#kit/fields/htmlEditor/htmlEditor';
import { IconComboBox } from '#kit/fields/iconComboBox/iconComboBox';
import { ImagePicker } from '#kit/fields/image/imagePicker';
import { ImagePanel } from '#kit/fields/imagePanel/imagePanel';
import { InfoPanel } from '#kit/fields/infoPanel/infoPanel';
import { ItemSelector } from '#kit/fields/itemSelector/itemSelector';
import { LabelItem } from '#kit/fields/label/labelItem';
import { EmptyCell, Line } from '#kit/fields/layout/layoutItems';
import { TableFormLayout } from '#kit/fields/layout/tableFormLayout';
import { Hyperlink } from '#kit/fields/link/hyperlink';
import { Logo } from '#kit/fields/logo/logo';
import { EditableLookup } from '#kit/fields/lookup/editableLookup';
import { MultiSelectComboBox } from '#kit/fields/multiSelect/multiSelectComboBox';
import { MarkerNote } from '#kit/fields/notes/markerNote';
import { Password } from '#kit/fields/password/password';
import { EmptyField } from '#kit/fields/placeholder/emptyField';
import { RadioGroup } from '#kit/fields/radioGroup/radioGroup';
import { RowTable } from '#kit/fields/rowTable/rowTable';
import { SliderField } from '#kit/fields/slider/sliderField';
import { SpinnerField } from '#kit/fields/spinner/spinnerField';
import { StaticChoice } from '#kit/fields/static/staticChoice';
import { StaticField } from '#kit/fields/static/staticField';
import { StaticFiles } from '#kit/fields/static/staticFiles';
import { StaticTextArea } from '#kit/fields/static/staticTextArea';
import { TabPanel } from '#kit/fields/tabs/tabPanel';
import { TextField } from '#kit/fields/text/textField';
import { TextArea } from '#kit/fields/textArea/textArea';
import { Title } from '#kit/fields/title/title';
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
  ['wuxFieldSet', FieldSet, ['wux-fieldset']],
  ['wuxCompositeField', CompositeField, ['wux-compositefield', 'wux-lazzypanel']],
  ['wuxTabPanel', TabPanel, ['wux-tabpanel']],
  ['wuxMultiForm', RowTable, ['vq-multiform']],
  ['LazzyFormPanel', LazzyFormPanel, ['wux-lazzyformpanel']],
  [
    'wuxStaticField',
    StaticField,
    ['wux-staticfield', 'wux-staticdatefield', 'wux-displayfield', 'wux-displayratefield'],
  ],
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
  [
    'wuxStaticRadioGroup',
    StaticChoice,
    ['wux-radiogroupstaticfield', 'wux-checkboxgroupstaticfield', 'wux-staticitemselector'],
  ],
  ['wuxStaticComboBox', StaticChoice, ['wux-staticcombobox', 'wux-staticmultiselectcombobox']],
  ['wuxStaticTextArea', StaticTextArea, ['wux-statictextarea']],
  ['wuxStaticUploadPanel', StaticFiles, ['vq-staticuploadpanel']],
  ['wuxfileuploadpanel', FileUploadPanel, ['wux-fileuploadpanel']],
  ['wuxBrowseButton', BrowseButton, ['wux-browsebutton']],
  ['wuxTextArea', TextArea, ['wux-textarea']],
  ['wuxPassword', Password, ['wux-passwordfield']],
  ['wuxHiddenField', HiddenField, ['wux-hidden']],
  ['wuxButton', Button, ['wux-button']],
  ['wuxLabel', LabelItem, ['wux-label']],
  ['wuxTitle', Title, ['wux-title']],
  ['wuxLogo', Logo, ['wux-logo']],
  ['wuxHyperlink', Hyperlink, ['wux-hyperlink']],
  ['wuxPanel', InfoPanel, ['wux-panel']],
  ['wuxMarkerNote', MarkerNote, ['wux-mandatoryText', 'wux-conditionalMandatoryText']],
  ['wuxLine', Line, ['wux-line']],
  ['wuxEmptyCell', EmptyCell, ['wux-emptycell', 'wux-rowclear']],
  ['wuxEmptyField', EmptyField, ['wux-emptyfield']],
  ['wuxHtmlEditor', HtmlEditor, ['wux-htmleditor']],
  ['wuxImagePicker', ImagePicker, ['wux-ImagePicker']],
  ['wuxImagePanel', ImagePanel, ['wux-imagepanel']],
];

registerFields(fields);

publish('vq.lib.layout.TableFormLayout', TableFormLayout);
publish('vq.lib.form.WUXFormComponents', WUXFormComponents);

publish('init.calendar', CalendarWidget);
publish('vq.lib.calendar', Calendar);

publish('vq.lib.FormPanel', FormPanel);
VLCR.registerCmp({ COMP_TYPE: 'FORM_PANEL' }, FormPanel);
publish('vq.lib.LibFormWrapper', LibFormWrapper);
VLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, LibFormWrapper);

/** Field classes of business code may lack operations that a form calls on every field. */
const { registerFormCmp } = VFCR;
Object.assign(VFCR, {
  addJqmAPIs: completeFieldClass,
  registerFormCmp(criteria: never, Field: never) {
    completeFieldClass(Field);
    registerFormCmp(criteria, Field);
  },
});
