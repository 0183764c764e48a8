/*
 * Derives single properties of an item: its mode, component type, overrides, label alignment and
 * format hint. The item tree applies these rules to its own copy of an item in a fixed order:
 * overrides come first since they may change the mode, and the mode must be known before the
 * component type is chosen. Two of the functions change the item that they are given.
 */
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { format } from '#core/values/format';
import { isString } from '#core/values/kinds';
import { preferences } from '#metadata/preferences/preferences';
import type { FormMode, ItemDefinition, Mode } from '../contract/definition';
import type { ItemOverrides, PreInitConfig } from '../contract/itemConfig';
import { formConstants } from '../formConstants';
import { isForm } from './subForms';
import { formPanelType, TypeMap } from './typeMap';

const alignments = ['right', 'left', 'top'];

/** The server sends this maximum for a field without a limit. */
const unlimitedLength = 1000;

export function modeOf(item: ItemOverrides, formMode?: FormMode): Mode {
  if (isString(item.mode)) return item.mode;
  // `editableInd` counts only if the form has no mode. A record of modes without a fitting entry
  // leads to the default mode instead.
  if (!formMode)
    return item.editableInd === 'Y' ? formConstants.EDIT_MODE : formConstants.DEFAULT_FORM_MODE;
  if (isString(formMode)) return formMode;
  return formMode[item.formId ?? ''] || formMode.global || formConstants.DEFAULT_FORM_MODE;
}

export function componentTypeOf(item: ItemDefinition, mode: Mode): string | undefined {
  const types = TypeMap[item.itemType ?? ''];
  if (types) return types[mode];
  return isForm(item) ? formPanelType : undefined;
}

/** Applies the overrides of business code to the item. They cannot change the component type. */
export function applyOverrides<Item extends ItemOverrides>(
  item: Item,
  preInitConfig?: PreInitConfig | null,
): Item {
  // A form is found by its form id, so `formInd` and `formId` must be set before this call.
  const id = item.formInd === 'Y' ? item.formId : item.itemId;
  const overrides = preInitConfig?.[id ?? ''];
  if (overrides) Reflect.deleteProperty(overrides, 'xtype');
  return Object.assign(item, overrides);
}

/**
 * Returns the alignment that a form or tab panel passes on to its items. A field gets a style class
 * instead.
 */
export function alignLabel(item: ItemOverrides): string | undefined {
  const { itemType, formInd, labelAlignType = '' } = item;
  if (itemType === 'BUTTON') return undefined;
  if (formInd === 'Y') return labelAlignType || 'top';
  if (itemType === 'TABPANEL' || itemType === 'DESIGNER_PANEL') return labelAlignType || '';
  const styleClass = alignments.includes(labelAlignType) ? `wux-labelalign-${labelAlignType}` : '';
  // The class is appended on each call, so a second call for the same item would repeat it.
  item.itemCls = `${item.itemCls ?? ''} ${styleClass}`;
  return undefined;
}

/** Returns the hint on what a field accepts. */
export function formatHintOf(item: ItemDefinition): string {
  const { bundleKey = '', itemId, itemType, vType } = item;
  // The framework's bundle steps in only if the item's bundle does not exist, not if that bundle
  // lacks the text.
  const text = (VRB.getBundle(bundleKey) ?? VRB.getFWBundle())?.[`FBL_${itemId}`];
  if (text) return text;
  if (itemType === 'AMOUNT') return '';
  if (itemType === 'DATE')
    return format(
      frameworkText('MSG_DATE_FORMAT', 'Fill the date in format {0}'),
      preferences.getDateFormat().toUpperCase(),
    );
  // Texts such as '3' become numbers. A missing limit gives NaN, which like 0 counts as no limit.
  // The type 'NUMBER' with the limits '3' and '1000' thus gives 'NUMBERminimum of 3 characters
  // required'.
  const [min, max] = [Number(item.minLength), Number(item.maxLength)];
  const shortest = min
    ? format(frameworkText('MSG_MIN_LENGTH', 'minimum of {0} characters required'), min)
    : '';
  const longest =
    max && max !== unlimitedLength
      ? format(frameworkText('MSG_MAX_LENGTH', 'maximum of {0} characters allowed'), max)
      : '';
  return (vType ?? '') + shortest + longest;
}
