import type { ItemConfig } from '#forms/contract/itemConfig';
import { labelOf } from '#forms/values/texts/labels';
import { numberOf } from '../../forms/items/itemSettings';
import type { FieldSettings } from '../../toolkit/fields/fieldTypes';

/** Business code may lay these over an item, too. */
export interface FieldItem extends ItemConfig {
  readOnly?: boolean;
  allowBlank?: boolean;
  /** The value comes from a lookup, which has its own way to ask for it. */
  lookup?: boolean;
}

interface EnteredSettings extends FieldSettings {
  minLength?: number;
  maxLength?: number;
}

/** A field that has to be filled only under some conditions can be left empty. */
function blankRule(item: FieldItem): Pick<FieldSettings, 'marker' | 'allowBlank'> {
  if (item.conditionalInd === 'Y') return { marker: 'conditional', allowBlank: true };
  const isRequired = item.requiredInd === 'Y';
  const allowBlank = isRequired ? item.lookup === true : item.allowBlank !== false;
  return { marker: isRequired ? 'required' : 'none', allowBlank };
}

/** The form's layout reads the place of a single label from a class. The server may write it in capitals. */
function itemClassOf({ itemCls = '', labelAlignType = '' }: FieldItem): string {
  const place = labelAlignType.toLowerCase();
  return ['left', 'right', 'top'].includes(place) ? `${itemCls} wux-labelalign-${place}` : itemCls;
}

/** A label is text, whatever characters the server sends. */
export function fieldSettings(item: FieldItem): EnteredSettings {
  const label = labelOf(item).wholeText;
  const rule = blankRule(item);
  return {
    ...rule,
    fieldLabel: label || (rule.marker === 'conditional' ? '??' : ''),
    labelSeparator: '',
    itemCls: itemClassOf(item),
    hideLabel: ['Y', true].includes(item.hideLabel ?? ''),
    readOnly: item.readOnly ?? item.readOnlyInd === 'Y',
    minLength: numberOf(item.minLength),
    maxLength: numberOf(item.maxLength),
    messagePlace: 'side',
  };
}
