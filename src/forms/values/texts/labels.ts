import { bundleMarkup } from '#core/texts/bundleText';
import { VRB } from '#core/texts/resourceBundle';
import type { Count, ItemDefinition } from '../../contract/definition';
import { cutMarkup } from './cutMarkup';

export interface LabelledItem extends ItemDefinition {
  fieldLabel?: string;
  formatLabel?: string;
}

/** Both texts are markup from outside. Each binding draws its own marker. */
export interface Label {
  text: string;
  /** Messages and the tooltip of a cut label use this. */
  wholeText: string;
  isCut: boolean;
  marker?: 'mandatory' | 'conditional';
}

/** A field can pass itself, too. */
type LabelParts = Pick<
  LabelledItem,
  | 'fieldLabel'
  | 'plainLbl'
  | 'bundleKey'
  | 'displayNmKey'
  | 'labelCharCount'
  | 'requiredInd'
  | 'conditionalInd'
>;

function markerOf({ requiredInd, conditionalInd }: LabelParts): Label['marker'] {
  if (requiredInd === 'Y') return 'mandatory';
  return conditionalInd === 'Y' ? 'conditional' : undefined;
}

/** Whatever has no bundle of its own has its texts in the framework's. */
const bundleOf = ({ bundleKey = '' }: Pick<ItemDefinition, 'bundleKey'>) =>
  VRB.getBundle(bundleKey) ?? VRB.getFWBundle();

function wholeTextOf(item: LabelParts): string {
  const { fieldLabel, plainLbl, displayNmKey } = item;
  const translated = displayNmKey && bundleOf(item)?.[`LBL_${displayNmKey}`];
  return fieldLabel || plainLbl || translated || displayNmKey || '';
}

/** The form or container around the item gives the length for an item that has none. */
export function labelOf(item: LabelParts, around?: { labelCharCount?: Count }): Label {
  const wholeText = wholeTextOf(item);
  const count = Number.parseInt(String(item.labelCharCount || around?.labelCharCount), 10);
  const text = count > 0 ? cutMarkup(wholeText, count) : wholeText;
  return { text, wholeText, isCut: text !== wholeText, marker: markerOf(item) };
}

/** Returns markup from outside: the item's own help text, else its format hint. */
export const helpTextOf = ({ bundleKey, itemId, formatLabel = '' }: LabelledItem): string =>
  bundleMarkup(bundleKey, `HLP_${itemId}`) || formatLabel;

/** A form's title is a key of its bundle, or else the text itself. */
export const titleOf = (item: ItemDefinition): string | undefined =>
  bundleOf(item)?.[`LBL_${item.formTitle}`] || item.formTitle;
