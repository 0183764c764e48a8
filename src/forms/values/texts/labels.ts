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

function wholeTextOf({ fieldLabel, plainLbl, bundleKey, displayNmKey }: LabelParts): string {
  const translated = displayNmKey && bundleMarkup(bundleKey, `LBL_${displayNmKey}`);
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
export function titleOf({ formTitle, bundleKey = '' }: ItemDefinition): string | undefined {
  const bundle = VRB.getBundle(bundleKey) ?? VRB.getFWBundle();
  return bundle?.[`LBL_${formTitle}`] || formTitle;
}
