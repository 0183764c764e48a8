import type { ClassOf } from '../../forms/items/formItem';
import {
  fillFromBundle,
  fillOptions,
  type OptionField,
  type OptionMembers,
  offerSelect,
} from './comboOptions';

/** By these, code replaces the options of a drop-down, or reads their texts. */
export const optionOperations = {
  updateComboRawStoreNoSelect(keys: unknown[], texts: unknown[]): true | undefined {
    return fillOptions(this, keys, texts, { offersSelect: false });
  },

  /** The list is as wide as its texts in any case. */
  updateComboNoWrapRawStore(keys: unknown[], texts: unknown[]): true | undefined {
    return fillOptions(this, keys, texts);
  },

  updateComboStore(keys: unknown[], prefix?: string): boolean | undefined {
    return fillFromBundle(this, keys, prefix);
  },

  /** From now on, the list begins with the entry for no choice, which is chosen. */
  forceSelect(): void {
    offerSelect(this);
    this.setSelect();
  },

  getDisplayValue(key: unknown): unknown {
    const row = this.rowOf(key);
    return row ? this.textOf(row) : key;
  },
} satisfies object & ThisType<OptionField>;

/** Returns the class unchanged, but typed as one with these members. The class that extends it adds the operations. */
export const optionBase = <Base>(Base: Base) =>
  Base as Base & ClassOf<OptionMembers & typeof optionOperations>;
