/*
 * Ties the field classes to the names and component types by which forms and scripts find them.
 * Importing the module publishes the layout, calendar and form panel classes at once and wraps the
 * form registry's registration method. The shared table is registered only when a binding calls
 * registerFieldClasses; until then, buildItems leaves out items whose types have no other
 * registration. Those registrations go through the wrapped method too, so shared, binding and
 * business classes are all completed in the same way.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { VFCR } from '#forms/formComponentRegistry';
import { AmountField } from './amount/amountField';
import { RateField } from './amount/rateField';
import { StaticAmountField } from './amount/staticAmountField';
import { AutoSuggest } from './autoSuggest/autoSuggest';
import { completeFieldClass } from './base/plainField';
import { Button } from './button/button';
import { CheckBox } from './checkBox/checkBox';
import { CheckBoxGroup } from './checkBoxGroup/checkBoxGroup';
import { ComboBox } from './comboBox/comboBox';
import { CompositeField } from './composite/composite';
import { Calendar, CalendarWidget } from './date/calendar';
import { DateField } from './date/dateField';
import { FieldSet } from './fieldSet/fieldSet';
import { type FieldTable, registerFields } from './form/fieldClasses';
import { FormPanel } from './form/formPanel';
import { LazzyFormPanel } from './form/lazyFormPanel';
import { HiddenField } from './hidden/hiddenField';
import { HtmlEditor } from './htmlEditor/htmlEditor';
import { IconComboBox } from './iconComboBox/iconComboBox';
import { ImagePicker } from './image/imagePicker';
import { ImagePanel } from './imagePanel/imagePanel';
import { InfoPanel } from './infoPanel/infoPanel';
import { ItemSelector } from './itemSelector/itemSelector';
import { LabelItem } from './label/labelItem';
import { EmptyCell, Line } from './layout/layoutItems';
import { TableFormLayout } from './layout/tableFormLayout';
import { Hyperlink } from './link/hyperlink';
import { Logo } from './logo/logo';
import { EditableLookup } from './lookup/editableLookup';
import { MultiSelectComboBox } from './multiSelect/multiSelectComboBox';
import { MarkerNote } from './notes/markerNote';
import { Password } from './password/password';
import { EmptyField } from './placeholder/emptyField';
import { RadioGroup } from './radioGroup/radioGroup';
import { RowTable } from './rowTable/rowTable';
import { SliderField } from './slider/sliderField';
import { SpinnerField } from './spinner/spinnerField';
import { StaticChoice } from './static/staticChoice';
import { StaticField } from './static/staticField';
import { StaticFiles } from './static/staticFiles';
import { StaticTextArea } from './static/staticTextArea';
import { TabPanel } from './tabs/tabPanel';
import { TextField } from './text/textField';
import { TextArea } from './textArea/textArea';
import { Title } from './title/title';
import { Toggle } from './toggle/toggle';
import { BrowseButton } from './upload/browseButton';
import { FileUploadPanel } from './upload/fileUploadPanel';
import { WidgetPanel } from './widgetPanel/widgetPanel';

/** These classes serve every binding that draws its forms with them. */
const sharedFields: FieldTable = [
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

/** The binding's own classes replace the shared ones, under the same names and types. */
export function registerFieldClasses(own: FieldTable = []): void {
  // Order matters: the binding's rows come last, so that their registrations follow the shared
  // ones. Replacement works name by name and type by type. If a binding passes a wuxTextField row
  // that lists only wux-textfield, its class takes over that name and that type, while
  // wux-colorfield still gets the shared TextField.
  registerFields([...sharedFields, ...own]);
}

// This class has no row in the table because no component type stands for it; scripts reach it by
// its published name alone.
publish('vq.lib.layout.TableFormLayout', TableFormLayout);

publish('init.calendar', CalendarWidget);
publish('vq.lib.calendar', Calendar);

publish('vq.lib.FormPanel', FormPanel);
// The outer panel goes into VLCR, which fieldClassOf does not search. The class that builds the
// items inside it is a different one, which FormPanel gets from VFCR through formPanelClass.
VLCR.registerCmp({ COMP_TYPE: 'FORM_PANEL' }, FormPanel);

/** Field classes of business code may lack operations that a form calls on every field. */
const { registerFormCmp } = VFCR;
// The original registerFormCmp has to be taken out before this assignment, or the wrapper would
// call itself without end. The registry object itself is changed, so code that already holds VFCR,
// such as registerFields, uses the wrapper from its next call on. Classes registered earlier are
// not completed afterwards.
Object.assign(VFCR, {
  addJqmAPIs: completeFieldClass,
  registerFormCmp(criteria: never, Field: never) {
    // The return value is not used, so the completion has to take effect on the class itself.
    // Doing it before the registration means that a lookup cannot hand out a class from here that
    // still lacks operations.
    completeFieldClass(Field);
    // The original is called as a plain function, without VFCR as its this, so it must not depend
    // on one.
    registerFormCmp(criteria, Field);
  },
});
