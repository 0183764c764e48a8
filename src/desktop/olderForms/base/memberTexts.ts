import { plainText } from '#core/dialogs/plainText';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { format } from '#core/values/format';
import type { Component } from '../../toolkit/base/component';
import type { FieldSettings } from '../../toolkit/fields/fieldTypes';

/** Whether a field needs a value. */
interface Demand {
  required?: boolean;
  /** True if the field needs a value under some conditions only, so that it accepts a blank. */
  conditional?: boolean;
  /** True if the field is part of a lookup, which checks for a missing value itself. */
  lookup?: boolean;
}

/** The bundle of a field. Without one, its texts are in that of the form. */
interface Bundles {
  bundleKey?: string;
  combundleKey?: string;
}

export interface OlderSettings extends FieldSettings, Demand, Bundles {}

interface LabelRule {
  /** The settings that add a sign to the label. The others don't show. */
  marks: readonly ('required' | 'conditional')[];
  /** The key of the message for a required field that is blank. */
  blankKey: string;
  /** Replaces `blankKey` for a field that is required under some conditions only. */
  conditionalBlankKey?: string;
  /** If true, a required field refuses a blank only when the whole form is checked. */
  acceptsBlank?: boolean;
  /** The setting with the bundle, if it has another name. */
  bundleSetting?: 'combundleKey';
  /** True if the bundle of a fluid form wins over that of a form panel. */
  fluidFormFirst?: boolean;
}

const both = ['required', 'conditional'] as const;

/** The rules in which the fields of the older forms differ. */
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

/** Returns the bundle of the form around a field. */
export function formBundleOf(member: Component, fluidFormFirst = false): string {
  const forms = ['quorvel-formpanel', 'quorvel-fluidform'];
  if (fluidFormFirst) forms.reverse();
  const bundles = forms.map(
    (type) => (member.findOwner(type) as { bundleKey?: string } | undefined)?.bundleKey,
  );
  return bundles.find(Boolean) ?? '';
}

/** Returns the bundle of a field, or an empty text if neither the field nor its form has one. */
export function bundleOf(field: Component & Bundles, kind: MemberKind): string {
  const { bundleSetting = 'bundleKey', fluidFormFirst } = ruleOf(kind);
  return field[bundleSetting] || formBundleOf(field, fluidFormFirst);
}

/** Returns the text of a key. If there is none, the key shows between question marks. */
export const textOfKey = (bundleKey: string, key: string): string =>
  plainText(VRB.getBundle(bundleKey)?.[key] ?? `?${key}?`);

/** Returns the sign at a label. A label without a text has none. */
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

/** Says whether a field gets a message when the user leaves it without a value. */
export const asksForValue = (kind: MemberKind, { required, conditional }: Demand): boolean =>
  Boolean(required || (conditional && ruleOf(kind).marks.includes('conditional')));

/** Says whether the field itself refuses a blank. */
export const refusesBlank = (kind: MemberKind, { required, lookup }: Demand): boolean =>
  Boolean(required && !lookup && !ruleOf(kind).acceptsBlank);

export function blankMessage(kind: MemberKind, label: string, { required }: Demand): string {
  const { blankKey, conditionalBlankKey } = ruleOf(kind);
  const key = required ? blankKey : (conditionalBlankKey ?? blankKey);
  return format(
    frameworkText(key, '{0} is required.'),
    label || frameworkText('LBL_THIS_FIELD', 'This field'),
  );
}
