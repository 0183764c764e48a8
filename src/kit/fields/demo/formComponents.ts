/*
 * Draws sample fields into a bare div, which a page fetches with getFormComponentsDOM. On
 * initialize it takes the items from MockJS, maps each item type to a component type, and asks the
 * field registry for the class that draws it. The div exists only after createFormComponents has
 * run, and a second run starts a new one.
 */
import { Component } from '#core/components/component';
import { LOGGER } from '#core/log/logger';
import { element } from '../../document/element';
import type { FieldConfig } from '../base/fieldConfig';
import { fieldClassOf } from '../form/fieldClasses';
import { MockJS } from './mockData';

/** Holds the component type for each of the sample's item types, some of which no form knows. */
export type SampleTypes = Record<string, string | undefined>;

const usualTypes: SampleTypes = {
  '': 'wux-textfield',
  TEXT: 'wux-textfield',
  'EMPTY-FIELD': 'wux-emptyfield',
  AMOUNT: 'wux-amountfield',
  DATE: 'wux-datefield',
  TEXTAREA: 'wux-textarea',
  'FIELD-SET': 'wux-fieldset',
  'COMPOSIT-FIELD': 'wux-compositefield',
  RADIO_GROUP: 'wux-radiogroup',
  CHECK_BOX: 'wux-checkboxgroup',
  LINE: 'wux-line',
  EMPTYCELL: 'wux-emptycell',
  'SPINNER-FIELD': 'wux-spinnerfield',
  SLIDER_FIELD: 'wux-sliderfield',
  IMAGE_PICKER: 'wux-ImagePicker',
};

/** Shows a field of each kind on a page, without a form. */
export class WUXFormComponents extends Component {
  declare formData: FieldConfig[];
  declare formComponentsObj: HTMLElement;

  override initialize(): void {
    this.createFormComponents();
  }

  createFormComponents(): void {
    this.formComponentsObj = element('div');
    try {
      this.formData = MockJS.getFormComponentsData().children;
      const { length } = this.formData;
      if (length === 0) {
        LOGGER.info(` FormComponents length is : ${length}`);
        LOGGER.info(' FormComponents are not available');
      }
      // The try spans the whole loop, so an item that throws ends it: fields already appended
      // stay, and later ones are not drawn.
      for (const item of this.formData) this.addField(item);
    } catch {
      LOGGER.info(' Invalid Josn FormComponents ');
    }
  }

  getFormComponentsDOM(): HTMLElement {
    return this.formComponentsObj;
  }

  protected get types(): SampleTypes {
    return usualTypes;
  }

  private addField(item: FieldConfig): void {
    // Case and outer spaces do not count: ' text ' becomes TEXT, which gives wux-textfield.
    const xtype = this.types[item.itemType?.trim().toUpperCase() ?? ''];
    // A type without a mapping is skipped silently, whereas a mapped type without a registered
    // class throws.
    if (!xtype) return;
    const Field = fieldClassOf(xtype);
    if (!Field) throw new Error(`No class draws a ${xtype}.`);
    this.formComponentsObj.append(new Field({ ...item, xtype }).getComponentDOM());
  }
}
