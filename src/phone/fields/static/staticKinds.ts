import './wux-checkboxgroupstaticfield.vqtpl';
import './wux-displayfield.vqtpl';
import './wux-displayratefield.vqtpl';
import './wux-radiogroupstaticfield.vqtpl';
import './wux-staticamountfield.vqtpl';
import './wux-staticcombobox.vqtpl';
import './wux-staticdatefield.vqtpl';
import './wux-staticfield.vqtpl';
import './wux-staticitemselector.vqtpl';
import './wux-statictextarea.vqtpl';
import { isEmpty } from '#core/values/kinds';
import type { CheckRules, Verdict } from '#forms/checks/judge';
import { exportedAmount, judgeAmount } from '#forms/values/numbers/amounts';
import { judgeShownChoice } from '#forms/values/options/judgeChoice';
import { chosenOptions, type Option } from '#forms/values/options/optionList';
import { type ShownItem, viewedOptions } from '#forms/values/texts/shownText';
import type { FieldTraits } from '../base/fieldSettings';
import type { FormElements } from '../base/formElements';
import { cleanLabel } from '../frame/markers';

type Item = ShownItem & { options: readonly Option[] };

/** A read-only field differs in these points from one that shows its value as a text. */
export interface StaticKind {
  /** The class is published under this name. */
  name: string;
  traits?: Partial<FieldTraits>;
  /** `getFieldValue` returns this instead of the shown text. */
  read?(value: unknown, item: Item): unknown;
  judge?(value: unknown, rules: CheckRules, item: Item): Verdict;
  /** Draws a value in its own way. The text is what other kinds would show. */
  draw?(field: FormElements, value: unknown, text: string): void;
  /** An invalid value that code asks the field to store is marked, and neither shown nor stored. */
  refusesInvalid?: boolean;
}

const keysOf = (value: unknown, { options }: Item) =>
  chosenOptions(options, value).map(({ rawKey }) => rawKey);

const choice = {
  traits: { additionalMetadataInd: true },
  read: keysOf,
  judge: (value, rules, { options }) => judgeShownChoice(value, options, rules),
} satisfies Partial<StaticKind>;

function createEntry({ rawValue }: Option): HTMLElement {
  const [entry, text] = [document.createElement('div'), document.createElement('span')];
  Object.assign(entry, { className: 'vq-form__itemselect-each', role: 'listitem' });
  entry.dataset.itemType = 'itemSelectorItemCont';
  text.dataset.itemType = 'itemSelectorItem';
  text.textContent = rawValue;
  entry.append(text);
  return entry;
}

function drawEntries({ cell, options }: FormElements, value: unknown): void {
  const entries = viewedOptions(options, value).map(createEntry);
  cell.querySelector('.vq-form__static-items')?.replaceChildren(...entries);
}

function drawTextOrLabel(
  { control, fieldLabel }: FormElements,
  value: unknown,
  text: string,
): void {
  if (isEmpty(value) && fieldLabel) control.html(cleanLabel(fieldLabel));
  else control.text(text);
}

/** Holds the kinds by their component types. */
export const staticKinds: Record<string, StaticKind> = {
  'wux-staticfield': { name: 'vq.lib.StaticField' },
  'wux-statictextarea': { name: 'vq.lib.StaticTextarea' },
  'wux-displayratefield': { name: 'vq.lib.StaticRateField' },
  'wux-staticdatefield': { name: 'vq.lib.StaticDateField', refusesInvalid: true },
  'wux-staticamountfield': {
    name: 'vq.lib.StaticAmountField',
    traits: { dataType: 'AMOUNT' },
    read: exportedAmount,
    judge: judgeAmount,
  },
  'wux-staticcombobox': { ...choice, name: 'vq.lib.StaticComboBox' },
  'wux-checkboxgroupstaticfield': { ...choice, name: 'vq.lib.CheckboxgroupStaticField' },
  'wux-radiogroupstaticfield': {
    ...choice,
    name: 'vq.lib.RadiogroupStaticField',
    read: (value, item) => keysOf(value, item)[0] ?? '',
  },
  'wux-staticitemselector': {
    ...choice,
    name: 'vq.lib.formElement.StaticItemSelector',
    draw: drawEntries,
  },
  'wux-displayfield': { name: 'vq.lib.DisplayField', draw: drawTextOrLabel },
};
