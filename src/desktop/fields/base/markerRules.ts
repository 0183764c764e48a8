import { bundleText } from '#core/texts/bundleText';
import { VRB } from '#core/texts/resourceBundle';
import { htmlDecode } from '#core/values/texts';
import type { LabelledItem } from '#forms/values/texts/labels';
import type { FieldSettings } from '../../toolkit/fields/fieldTypes';

type MarkedLabel = Required<Pick<FieldSettings, 'fieldLabel' | 'marker'>>;

interface MarkerRule {
  /** The rule holds for an item with "Y" here. Without it, the rule holds for any. */
  indicator?: 'conditionalInd' | 'requiredInd';
  /** Without one, the label is not marked. */
  marker?: MarkedLabel['marker'];
  /** Shows where a label has no text. */
  emptyLabel?: string;
}

const conditional: MarkerRule = { indicator: 'conditionalInd', marker: 'conditional' };
const required: MarkerRule = { indicator: 'requiredInd', marker: 'required' };

/** The first rule that holds for an item says how its label is marked. */
const markerRules = {
  field: [{ ...conditional, emptyLabel: '??' }, required],
  label: [required, conditional],
  // These only show a value, so nobody has to fill them in.
  text: [{ indicator: 'conditionalInd', emptyLabel: '??' }],
  choice: [
    { indicator: 'conditionalInd', emptyLabel: '??' },
    { indicator: 'requiredInd', emptyLabel: '??' },
  ],
  lines: [
    { indicator: 'conditionalInd', emptyLabel: '??' },
    { indicator: 'requiredInd' },
    { emptyLabel: '??' },
  ],
  date: [],
} satisfies Record<string, MarkerRule[]>;

/** An item that neither has a bundle nor stands in a form with one has its texts in the framework's. */
export const bundleOf = ({ bundleKey }: LabelledItem): string => bundleKey || VRB.getFWBundleKey();

/** Returns the text of an item's label. One that stands in no bundle has no markup: what looks like a tag is text. */
export function labelText(item: LabelledItem): string {
  const { fieldLabel, plainLbl, displayNmKey: key } = item;
  const ownText = fieldLabel || plainLbl;
  if (ownText || !key) return htmlDecode(ownText);
  return bundleText(bundleOf(item), `LBL_${key}`) || htmlDecode(key);
}

export type LabelKind = keyof typeof markerRules;

/** Returns the text of a label and its marker. */
export function markedLabel(kind: LabelKind, item: LabelledItem): MarkedLabel {
  const rules: MarkerRule[] = markerRules[kind];
  const rule = rules.find(({ indicator }) => !indicator || item[indicator] === 'Y');
  return {
    fieldLabel: labelText(item) || (rule?.emptyLabel ?? ''),
    marker: rule?.marker ?? 'none',
  };
}
