import type { ItemConfig } from '#forms/contract/itemConfig';
import { numberOf } from '../../forms/items/itemSettings';
import type { FieldSettings } from '../../toolkit/fields/fieldTypes';
import { markedLabel } from './markerRules';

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
  /** Only code reads this. */
  multiLangFlag?: FieldItem['multiLangInd'];
}

/** A field that has to be filled only under some conditions can be left empty. */
function allowsBlank({ conditionalInd, requiredInd, lookup, allowBlank }: FieldItem): boolean {
  if (conditionalInd === 'Y') return true;
  return requiredInd === 'Y' ? lookup === true : allowBlank !== false;
}

/** The form's layout reads from a class on which side a single label stands. The server may write it in capitals. */
function itemClassOf({ itemCls = '', labelAlignType = '' }: FieldItem): string {
  const side = labelAlignType.toLowerCase();
  return ['left', 'right', 'top'].includes(side) ? `${itemCls} wux-labelalign-${side}` : itemCls;
}

/** A label is text, whatever characters the server sends. */
export function fieldSettings(item: FieldItem): EnteredSettings {
  return {
    ...markedLabel('field', item),
    allowBlank: allowsBlank(item),
    labelSeparator: '',
    itemCls: itemClassOf(item),
    hideLabel: ['Y', true].includes(item.hideLabel ?? ''),
    // Some fields look the same in view mode, in which nobody enters anything.
    readOnly: item.readOnly ?? (item.readOnlyInd === 'Y' || item.mode === 'view'),
    minLength: numberOf(item.minLength),
    maxLength: numberOf(item.maxLength),
    multiLangFlag: item.multiLangInd,
    messagePlace: 'below',
  };
}
