import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { isEmpty } from '#core/values/kinds';
import { htmlDecode } from '#core/values/texts';
import { lengthLimitsOf } from '#forms/checks/judge';
import type { Count } from '#forms/contract/definition';
import { helpTextOf } from '#forms/values/texts/labels';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { PlacedField } from '../../forms/placedItem';

/** A class says these things about all its fields, when it is registered. */
export interface FieldTraits {
  /** Names the validation type in `VFVR`. An item's `vType` replaces it. */
  dataType: string;
  /** The field has options, which come from its item or from the form's additional data. */
  additionalMetadataInd: boolean;
  /** The field builds its own elements in `generateFieldSpecificEvents`, and has no template. */
  isContainer: boolean;
  /** Names the template of a class that does not draw the one of its component type. */
  templateName?: string;
  /** Names the framework text that `updateValue` shows for any failed check. It gets the label. */
  failureKey?: string;
  /** A valid mandatory field shows a tick, if the form options ask for one. */
  showsSuccess: boolean;
}

/** Business code may lay these over an item too. */
export interface FieldConfig extends PlacedField {
  fieldLabel?: string;
  onlyInput?: boolean;
  readOnly?: boolean;
  allowBlank?: boolean;
  validateonkeypress?: unknown;
  selectLbl?: string;
  HelpMsgDetail?: string;
  toolTipMsg?: string;
}

/** These replace the item's own flags and texts. */
export interface FieldSettings {
  itemId: string;
  /** Follows `setEnabledField` too. */
  editableInd: boolean;
  readOnly: boolean;
  helpInd: boolean;
  hideLabel: boolean;
  allowBlank: boolean;
  multiFormInd: boolean;
  minLength?: Count;
  maxLength?: Count;
  selectLbl: string;
  HelpMsgDetail: string;
  toolTipMsg: string;
  rb?: Record<string, string>;
}

const isOn = (flag: unknown) => flag === 'Y' || flag === true;

/** Each has an operation of the field that settles it. */
export interface FieldPlacement {
  labelAlignType: string;
  anchor: string;
  /** A whole attribute, which the template writes as it stands. */
  anchorStyle: string;
}

/** The width goes into a style, so nothing but a number and a unit may pass. */
export function widthOf(anchor: unknown): string {
  const [, number, unit = '%'] = /^\s*(\d*\.?\d+)\s*(%|px|r?em)?\s*$/.exec(String(anchor)) ?? [];
  return number ? number + unit : '100%';
}

/** On a phone, a date needs no more than half the width. */
export function widthStyle(anchor: string, itemType?: string): string {
  const isPhoneDate = itemType === 'DATE' && systemPreferences.getDevice() === 'M';
  return `style="width:${isPhoneDate ? '50%' : anchor}"`;
}

export function settingsOf(item: FieldConfig): FieldSettings {
  const { disabled, editableInd, hideLabel } = item;
  return {
    ...lengthLimitsOf(item),
    itemId: item.itemId ?? '',
    editableInd: isEmpty(disabled) ? isOn(editableInd) : disabled !== true,
    readOnly: isEmpty(item.readOnly) ? item.readOnlyInd === 'Y' : Boolean(item.readOnly),
    helpInd: item.helpInd === 'Y',
    hideLabel: isOn(hideLabel),
    allowBlank: item.requiredInd !== 'Y' && item.allowBlank !== false,
    multiFormInd: !isEmpty(item.multiFormIndex),
    selectLbl: htmlDecode(item.selectLbl ?? frameworkText('LBL_SELECT')),
    HelpMsgDetail: item.HelpMsgDetail || helpTextOf(item),
    toolTipMsg: htmlDecode(item.toolTipMsg),
    rb: VRB.getBundle(item.bundleKey ?? '') ?? VRB.getFWBundle(),
  };
}
