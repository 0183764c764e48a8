import { type SampleTypes, WUXFormComponents as Shared } from '#kit/fields/demo/formComponents';

const types: SampleTypes = {
  '': 'wux-textfield',
  TEXT: 'wux-textfield',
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
};

/** Shows a field of each kind that the web page's demonstration has. */
export class WUXFormComponents extends Shared {
  protected override get types(): SampleTypes {
    return types;
  }
}
