import { plainText } from '#core/dialogs/plainText';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { format } from '#core/values/format';
import type { Component } from '../../toolkit/base/component';
import type { FieldSettings } from '../../toolkit/fields/fieldTypes';

/** Says whether a field has to be filled in. */
interface Demand {
  required?: boolean;
  /** The field has to be filled in under some conditions only, so it accepts a blank. */
  conditional?: boolean;
  /** The field is a part of a lookup, which has its own way to ask for a value. */
  lookup?: boolean;
}

/** Without a bundle of its own, a field has its texts in that of the form around it. */
interface Bundles {
  bundleKey?: string;
  combundleKey?: string;
}

export interface OlderSettings extends FieldSettings, Demand, Bundles {}

interface LabelRule {
  /** Neither `required` nor `conditional` shows at the label, unless it is named here. */
  marks: readonly ('required' | 'conditional')[];
  /** Names the message for a required field that is blank. */
  blankKey: string;
  /** Takes the place of `blankKey` for a field that is only conditionally required. */
  conditionalBlankKey?: string;
  /** A required field refuses a blank only when the whole form is checked. */
  acceptsBlank?: boolean;
  /** A list of options has its texts in a bundle of another name. */
  bundleSetting?: 'combundleKey';
  /** The bundle of a fluid form wins over that of a form panel. */
  fluidFormFirst?: boolean;
}

const both = ['required', 'conditional'] as const;

/** Tells how the members of the older forms differ in their labels. */
const labelRules = {
  text: { marks: both, blankKey: 'ERR_MANDATORY_TEXTFIELD' },
  textArea: {
    marks: both,
    blankKey: 'ERR_MANDATORY_TEXTAREA',
    conditionalBlankKey: 'ERR_MANDATORY',
    acceptsBlank: true,
  },
  number: { marks: both, blankKey: 'ERR_MANDATORY_TEXTFIELD' },
  spinner: { marks: both, blankKey: 'ERR_MANDATORY' },
  amount: { marks: both, blankKey: 'ERR_MANDATORY_AMOUNTFIELD' },
  date: { marks: both, blankKey: 'ERR_MANDATORY_DATEFIELD', fluidFormFirst: true },
  comboBox: {
    marks: both,
    blankKey: 'ERR_MANDATORY_COMBOBOX',
    acceptsBlank: true,
    bundleSetting: 'combundleKey',
  },
  dateCombo: {
    marks: ['required'],
    blankKey: 'ERR_MANDATORY_COMBOBOX',
    bundleSetting: 'combundleKey',
  },
  multiSelect: { marks: ['required'], blankKey: 'ERR_MANDATORY' },
  lookup: { marks: both, blankKey: 'ERR_MANDATORY_LOOKUP', acceptsBlank: true },
  staticText: { marks: ['conditional'], blankKey: 'ERR_MANDATORY', acceptsBlank: true },
  staticDate: { marks: [], blankKey: 'ERR_MANDATORY_DATEFIELD' },
  display: { marks: [], blankKey: 'ERR_MANDATORY', acceptsBlank: true },
} satisfies Record<string, LabelRule>;

export type MemberKind = keyof typeof labelRules;

const ruleOf = (kind: MemberKind): LabelRule => labelRules[kind];

/** Returns the bundle of the form around a member. */
export function formBundleOf(member: Component, fluidFormFirst = false): string {
  const forms = ['quorvel-formpanel', 'quorvel-fluidform'];
  if (fluidFormFirst) forms.reverse();
  const bundles = forms.map(
    (type) => (member.findOwner(type) as { bundleKey?: string } | undefined)?.bundleKey,
  );
  return bundles.find(Boolean) ?? '';
}

/** Returns the bundle of a field, or nothing while it neither has one nor stands in a form. */
export function bundleOf(field: Component & Bundles, kind: MemberKind): string {
  const { bundleSetting = 'bundleKey', fluidFormFirst } = ruleOf(kind);
  return field[bundleSetting] || formBundleOf(field, fluidFormFirst);
}

/** A key without a text shows between question marks, so that somebody notices. */
export const textOfKey = (bundleKey: string, key: string): string =>
  plainText(VRB.getBundle(bundleKey)?.[key] ?? `?${key}?`);

/** Says how a label is marked. One without a text has no marker. */
export function markerOf(
  kind: MemberKind,
  text: string,
  { required, conditional }: Demand,
): FieldSettings['marker'] {
  const { marks } = ruleOf(kind);
  if (!text) return 'none';
  if (required) return marks.includes('required') ? 'required' : 'none';
  return conditional && marks.includes('conditional') ? 'conditional' : 'none';
}

/** Says whether the user, who leaves the field without a value, is asked for one. */
export const asksForValue = (kind: MemberKind, { required, conditional }: Demand): boolean =>
  Boolean(required || (conditional && ruleOf(kind).marks.includes('conditional')));

/** Says whether the field itself refuses a blank. */
export const refusesBlank = (kind: MemberKind, { required, lookup }: Demand): boolean =>
  Boolean(required && !lookup && !ruleOf(kind).acceptsBlank);

export function blankMessage(kind: MemberKind, label: string, { required }: Demand): string {
  const { blankKey, conditionalBlankKey } = ruleOf(kind);
  const key = required ? blankKey : (conditionalBlankKey ?? blankKey);
  return format(frameworkText(key, '{0} is required.'), label);
}
