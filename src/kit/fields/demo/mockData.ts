import type { ItemConfig } from '#forms/contract/itemConfig';
import type { FormManager } from '#forms/manager/formManager';
import { FormModel } from '#forms/model/formModel';
import type { FieldConfig } from '../base/fieldConfig';

/**
 * Keys and values pair up by position: PN goes with Pune, AG with Agra.
 */
const cities = { rawKeys: ['PN', 'AG'], rawValues: ['Pune', 'Agra'] };

const items: Partial<ItemConfig>[] = [
  { itemType: 'TEXT', plainLbl: 'Text' },
  { itemType: 'TEXTAREA', plainLbl: 'Text of several lines' },
  { itemType: 'AMOUNT', plainLbl: 'Amount' },
  { itemType: 'DATE', plainLbl: 'Date' },
  { itemType: 'SPINNER-FIELD', plainLbl: 'Number' },
  { itemType: 'SLIDER_FIELD', plainLbl: 'Slider', minValue: 0, maxValue: 10 },
  { itemType: 'LINE' },
  { itemType: 'RADIO_GROUP', plainLbl: 'One choice', ...cities },
  { itemType: 'CHECK_BOX', plainLbl: 'Several choices', ...cities },
  { itemType: 'IMAGE_PICKER', plainLbl: 'Picture' },
  { itemType: 'FIELD-SET', plainLbl: 'Field set', children: [] },
  { itemType: 'COMPOSIT-FIELD', plainLbl: 'Fields side by side', children: [] },
];

/** Serves sample items. They share a model, and no form stands behind them. */
export const MockJS = {
  getFormComponentsData(): { children: FieldConfig[] } {
    const model = new FormModel();
    // The cast hides that only these three members exist, so a field that calls another manager
    // method while it is drawn will throw.
    const fm = { model, wrapper: {}, handlerEvent: () => undefined } as unknown as FormManager;
    const common = { fm, manager: fm, model, mode: 'edit', formId: 'SAMPLES' } as const;
    // The position makes each id unique: the first item gets SAMPLE_0. The item is spread last, so
    // its own settings win over the common ones.
    const children = items.map((item, index) => ({
      ...common,
      itemId: `SAMPLE_${index}`,
      ...item,
    }));
    return { children: children as FieldConfig[] };
  },
};
