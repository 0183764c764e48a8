import type { ItemConfig } from '#forms/contract/itemConfig';
import type { FormManager } from '#forms/manager/formManager';
import type { ItemIndex } from './itemIndex';

/** A container tells each of its children where it stands. */
export interface Placement {
  formManager: FormManager;
  /** The child draws itself into this cell, and is destroyed when the cell leaves the page. */
  parentContainer: HTMLElement;
  /** Changes when an earlier row is removed, so it is read at each use. */
  multiFormIndex?: number;
  multiformId?: string;
  /** A container enters its own children here. */
  itemIndex: ItemIndex;
}

/** A field is built from this. */
export interface PlacedField extends ItemConfig, Placement {
  /** Describes the form that holds the field. */
  metadata?: ItemConfig;
}

/** Every container but a sub-form's panel is built from this. */
export interface PlacedContainer extends ItemConfig, Placement {
  /** Describes the form that holds the container. */
  formData?: ItemConfig;
  isFormField: true;
}

/** The panel of a form or sub-form is built from this. */
export interface PlacedForm extends Placement {
  formData: ItemConfig;
  /** Describes the form around this one. */
  metadata?: ItemConfig;
  mode?: ItemConfig['mode'];
  bundleKey?: string;
  isFormField?: true;
}
