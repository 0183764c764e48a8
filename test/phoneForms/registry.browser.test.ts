/*
 * Checks that the component registries give the same classes that are published below vq.lib. The
 * imports without names come first because loading those modules is what fills the registries and
 * the templates. Three tables then pair a way of asking with the expected class, and
 * expectPublished compares what was found with what is published. Fields are asked for by type and
 * name, containers by type alone, and the larger components by criteria in a second registry.
 */
import '#modules/FORM_FRAMEWORK';
import '#modules/jqtbs_FORM_COMPONENTS';
import '#modules/jqtbs_FORM_CONTAINER_FRAMEWORK';
import { expect, test } from 'vitest';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { VFCR } from '#forms/formComponentRegistry';
import { templates } from '#workspace/templates/engine';

/**
 * Each row has the name of a class below `vq.lib`. A field draws the template of its type, unless the row gives
 * another one.
 */
const fields: [type: string, name: string, template?: string | null][] = [
  ['varnel-widgetcarousel', 'WidgetCarousel'],
  ['vq-staticuploadpanel', 'StaticUploadPanel'],
  ['vq-toggle', 'toggle'],
  ['wux-ImagePicker', 'EmptyField', 'emptyDOM'],
  ['wux-amountfield', 'AmountField'],
  ['wux-autoSuggest', 'AutoSuggest'],
  ['wux-button', 'Button'],
  ['wux-checkbox', 'CheckBox'],
  ['wux-checkboxgroup', 'CheckBoxGroup'],
  ['wux-checkboxgroupstaticfield', 'CheckboxgroupStaticField'],
  ['wux-colorfield', 'ColorPicker'],
  ['wux-combobox', 'ComboBox'],
  ['wux-conditionalMandatoryText', 'MarkerNote'],
  ['wux-datefield', 'DateField'],
  ['wux-displayfield', 'DisplayField'],
  ['wux-displayratefield', 'StaticRateField'],
  ['wux-editablelookup', 'EditableLookup'],
  ['wux-fileuploadpanel', 'formElement.FileUploadPanel'],
  ['wux-hidden', 'Hidden'],
  ['wux-htmleditor', 'formElement.HtmlEditor'],
  ['wux-hyperlink', 'Hyperlink'],
  ['wux-iconcombobox', 'IconComboBox'],
  ['wux-imagepanel', 'ImagePanel'],
  ['wux-itemselector', 'ItemSelector'],
  ['wux-label', 'Label'],
  ['wux-lazzypanel', 'LazzyPanel', null],
  ['wux-logo', 'FormImage'],
  ['wux-lookup', 'EditableLookup', 'wux-editablelookup'],
  ['wux-mandatoryText', 'MarkerNote'],
  ['wux-multiselectcombobox', 'EmptyField', 'emptyDOM'],
  ['wux-panel', 'InfoPanel'],
  ['wux-passwordfield', 'Password'],
  ['wux-radiogroup', 'RadioGroup'],
  ['wux-radiogroupstaticfield', 'RadiogroupStaticField'],
  ['wux-ratefield', 'RateField'],
  ['wux-sliderfield', 'Slider'],
  ['wux-spinnerfield', 'SpinnerField'],
  ['wux-staticamountfield', 'StaticAmountField'],
  ['wux-staticcombobox', 'StaticComboBox'],
  ['wux-staticdatefield', 'StaticDateField'],
  ['wux-staticfield', 'StaticField'],
  ['wux-staticitemselector', 'formElement.StaticItemSelector'],
  ['wux-staticmultiselectcombobox', 'EmptyField', 'emptyDOM'],
  ['wux-statictextarea', 'StaticTextarea'],
  ['wux-textarea', 'Textarea'],
  ['wux-textfield', 'TextField'],
  ['wux-title', 'Title'],
  ['wux-widgetpanel', 'WidgetPanel'],
];

/**
 * These types are asked for without a component name. FORM_FIELDS stands here as well: alone it
 * gives FormElements, while together with a name it leads to the class of a field.
 */
const containers = [
  ['FORM_FIELDS', 'FormElements'],
  ['designer-lazzyformpanel', 'designerpanel'],
  ['vq-multiform', 'multiform'],
  ['wux-compositefield', 'FormComposite'],
  ['wux-fieldset', 'Fieldset'],
  ['wux-lazzyformpanel', 'LazzyFormPanel'],
  ['wux-tabpanel', 'TabPanel'],
] as const;

/**
 * The two containers differ in LAYOUT alone, so that criterion decides which renderer is found.
 */
const components = [
  [{ COMP_TYPE: 'FORM_PANEL' }, 'FormPanel'],
  [{ COMP_TYPE: 'FORM_WRAPPER' }, 'FormWrapper'],
  [{ COMP_TYPE: 'FORM_CONTAINER', LAYOUT: 'APP' }, 'formContainerAppRenderer'],
  [{ COMP_TYPE: 'FORM_CONTAINER', LAYOUT: 'WINDOW' }, 'formContainerWindowRenderer'],
] as const;

/**
 * Follows a dotted name step by step: 'formElement.HtmlEditor' goes from vq.lib to formElement and
 * then to HtmlEditor. Object() turns a missing holder into an empty object, so a wrong name gives
 * undefined instead of throwing. The check for a function has to come first, since two undefined
 * values would pass the comparison.
 */
function expectPublished(found: unknown, name: string): void {
  const published = name.split('.').reduce<unknown>((holder, key) => Object(holder)[key], vq.lib);
  expect(published).toBeTypeOf('function');
  expect(found).toBe(published);
}

const fieldClass = (COMP_NAME: string) => VFCR.getFormCmp({ COMP_TYPE: 'FORM_FIELDS', COMP_NAME });

// test.for hands over each row as one array, which is taken apart here. A row without a third
// entry uses its type as the template name, wux-lookup names the template of wux-editablelookup,
// and the null of wux-lazzypanel is kept and skips the template check.
test.for(fields)(
  'the field %s is a %s, whose template comes with it',
  ([type, name, template = type]) => {
    expectPublished(fieldClass(type), name);
    // The type of a field finds nothing when it is given as COMP_TYPE, unlike the types in the
    // table of containers.
    expect(VFCR.getFormCmp({ COMP_TYPE: type as never })).toBeFalsy();
    if (template) expect(Object.keys(templates)).toContain(`fdf/${template}`);
  },
);

test.each(containers)('the type %s alone gives %s', (COMP_TYPE, name) => {
  expectPublished(VFCR.getFormCmp({ COMP_TYPE: COMP_TYPE as never }), name);
});

test.each(components)('%j gives %s', (criteria, name) => {
  expectPublished(VLCR.findCmp(criteria as never), name);
});

// These types get a falsy answer from the registry, so code that looks up a field's class must be
// ready for none.
test.each(['wux-emptycell', 'wux-emptyfield', 'wux-line', 'wux-rowclear'])(
  '%s has no class',
  (type) => {
    expect(fieldClass(type)).toBeFalsy();
  },
);
