import { VRB } from '#core/texts/resourceBundle';
import { type LabelledItem, labelOf } from '#forms/values/texts/labels';
import type { FieldSettings } from '../../toolkit/fields/fieldTypes';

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

/** An item that neither has a bundle nor stands in a form with one has its texts in the framework's. */
export const bundleOf = ({ bundleKey }: LabelledItem): string => bundleKey || VRB.getFWBundleKey();

export const labelText = (item: LabelledItem): string =>
  labelOf({ ...item, bundleKey: bundleOf(item) }).wholeText;

/** Returns the text of a label and its marker. */
export function markedLabel(kind: keyof typeof markerRules, item: LabelledItem): MarkedLabel {
  const rules: MarkerRule[] = markerRules[kind];
  const rule = rules.find(({ indicator }) => !indicator || item[indicator] === 'Y');
  return {
    fieldLabel: labelText(item) || (rule?.emptyLabel ?? ''),
    marker: rule?.marker ?? 'none',
  };
}
