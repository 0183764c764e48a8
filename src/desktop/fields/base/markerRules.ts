import { labelOf } from '#forms/values/texts/labels';
import type { FieldSettings } from '../../toolkit/fields/fieldTypes';
import type { FieldItem } from './fieldSettings';

type MarkedLabel = Required<Pick<FieldSettings, 'fieldLabel' | 'marker'>>;

interface MarkerRule {
  /** The rule holds for an item with "Y" here. Without it, the rule holds for any. */
  indicator?: 'conditionalInd' | 'requiredInd';
  marker?: MarkedLabel['marker'];
  /** Stands in the place of a label without a text. */
  emptyLabel?: string;
}

const conditional: MarkerRule = { indicator: 'conditionalInd', marker: 'conditional' };
const required: MarkerRule = { indicator: 'requiredInd', marker: 'required' };

/** The first rule that holds for an item says how its label is marked. */
const markerRules = {
  field: [{ ...conditional, emptyLabel: '??' }, required],
  label: [required, conditional],
} satisfies Record<string, MarkerRule[]>;

/** Returns the text of a label and its marker. The text is the item's own, unless another one is given. */
export function markedLabel(
  kind: keyof typeof markerRules,
  item: FieldItem,
  text = labelOf(item).wholeText,
): MarkedLabel {
  const rules: MarkerRule[] = markerRules[kind];
  const rule = rules.find(({ indicator }) => !indicator || item[indicator] === 'Y');
  return { fieldLabel: text || (rule?.emptyLabel ?? ''), marker: rule?.marker ?? 'none' };
}
