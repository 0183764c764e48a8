import type { ItemConfig } from '#forms/contract/itemConfig';
import type { FormManager } from '#forms/manager/formManager';
import type { ItemIndex } from './itemIndex';

/** What a container passes to each of its children. */
export interface Placement {
  formManager: FormManager;
  /** The child draws itself into this cell, and is destroyed when the cell is removed. */
  parentContainer: HTMLElement;
  /** This changes when an earlier row is removed, so it is read at each use. */
  multiFormIndex?: number;
  multiformId?: string;
  /** A container adds its own children to this index. */
  itemIndex: ItemIndex;
}

/** The configuration of a field. */
export interface PlacedField extends ItemConfig, Placement {
  /** The form that holds the field. */
  metadata?: ItemConfig;
}

/** The configuration of every container except the panel of a sub-form. */
export interface PlacedContainer extends ItemConfig, Placement {
  /** The form that holds the container. */
  formData?: ItemConfig;
  isFormField: true;
}

/** The configuration of the panel of a form or sub-form. */
export interface PlacedForm extends Placement {
  formData: ItemConfig;
  /** The form around this one. */
  metadata?: ItemConfig;
  mode?: ItemConfig['mode'];
  bundleKey?: string;
  isFormField?: true;
}
