import type { OptionRow } from '#forms/contract/definition';
import { OfferedOptions } from '#forms/values/options/offeredOptions';
import {
  type Option,
  optionOfKey,
  optionsOf,
  optionsOfLists,
  optionsOfRows,
} from '#forms/values/options/optionList';
import type { FormElements } from './formElements';

/** A field holds its options in these forms. A class without `additionalMetadataInd` has none. */
export interface OptionLists {
  options: Option[];
  /** The templates read these two lists, which are parallel. */
  keys: string[];
  data: string[];
  /** Code has replaced the options of the item. */
  storeUpdated?: boolean;
}

const offers = new WeakMap<FormElements, OfferedOptions>();

function keep(field: FormElements, options: Option[]): void {
  field.options = options;
  field.keys = options.map(({ rawKey }) => rawKey);
  field.data = options.map(({ rawValue }) => rawValue);
}

/**
 * A chosen key that the new options withdraw leaves the model, except in view mode, where nobody
 * could choose another. Without options it only redraws.
 */
function offer(field: FormElements, given?: Option[]): void {
  const offered = offers.get(field);
  if (!offered) return;
  field.whenDrawn(() => {
    const options = given ?? field.options;
    keep(field, options);
    field.addData = options;
    field.storeUpdated = true;
    const stored = field.getValue();
    const kept = offered.replace(options, stored);
    if (kept !== stored && field.mode !== 'view') field.updateModelData(kept);
    if (!field.hasEnded) field.showOptions();
  });
}

/** These serve every field that has options, and do nothing in any other. */
export interface FieldOptions {
  getAdditionalMetadata(): void;
  updateComboRawStore(keys?: unknown[] | null, labels?: unknown[]): void;
  rePopulateAdditionaldata(rows: OptionRow[]): void;
  /** Shows options that have been replaced, and the stored value with them. */
  showOptions(): void;
  getDisplayValue(key: unknown): string | undefined;
  getStoreCount(): number;
}

export const fieldOptions: FieldOptions & ThisType<FormElements> = {
  getAdditionalMetadata() {
    this.options = [];
    if (!this.additionalMetadataInd) return;
    const { addData, rawKeys, rawValues, bundleKey } = this;
    keep(this, optionsOf({ addData, rawKeys, rawValues, bundleKey }));
    offers.set(this, new OfferedOptions(this.options));
  },
  updateComboRawStore(keys, labels) {
    offer(this, keys ? optionsOfLists(keys, labels) : undefined);
  },
  rePopulateAdditionaldata(rows) {
    offer(this, optionsOfRows(rows));
  },
  showOptions() {
    this.reRender();
  },
  getDisplayValue(key) {
    return key && this.formCompRendered ? optionOfKey(this.options, key)?.rawValue : undefined;
  },
  getStoreCount() {
    return this.options.length;
  },
};
