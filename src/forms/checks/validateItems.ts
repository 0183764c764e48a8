import type { FormField, MultiForm } from '../contract/field';
import type { ItemConfig } from '../contract/itemConfig';
import type { FormManager } from '../manager/formManager';
import { isDataItem } from '../rows/rowItems';
import {
  type DrawnItem,
  drawnInForm,
  drawnInRows,
  drawnItems,
  type FindField,
  isShown,
  isTabPanel,
  type WalkedForm,
} from './formWalk';

/**
 * The user could not correct a hidden or disabled field, so it is not checked. The check of a tab
 * panel itself would include its closed tabs.
 */
const isChecked = ({ item, field, isShut }: DrawnItem) =>
  !isShut &&
  !isTabPanel(field) &&
  isDataItem(item) &&
  item.itemType !== 'HIDDEN' &&
  isShown(field) &&
  !field.isDisabled?.();

/** Checks and marks one item. */
export function passes(drawn: DrawnItem): boolean {
  const { item, field } = drawn;
  if (!field.validate || !isChecked(drawn) || field.validate()) return true;
  // Upload panels have a check of their own after this one, which also marks them.
  if (item.itemType !== 'UPLOADPANEL') field.markInvalid?.(field.ErrMsgDetail);
  return false;
}

/**
 * Marks and returns the invalid fields. All fields are checked, so that the user sees all errors at
 * once.
 */
export const findFaults = (drawn: Iterable<DrawnItem>): FormField[] =>
  [...drawn].filter((one) => !passes(one)).map(({ field }) => field);

const allPass = (drawn: Iterable<DrawnItem>): boolean => findFaults(drawn).length === 0;

type CheckedForm = WalkedForm &
  Pick<FormManager, 'formPanelRendered' | 'hasWrapperEnded' | 'awaitsForm' | 'lacksData'>;

/**
 * The common part of every wrapper's `doFormValidation`. A form can be valid only if it is
 * completely drawn and has its data. A wrapper may do more with the items than check them.
 */
export const validateForm = (form: CheckedForm, check = allPass): boolean =>
  form.formPanelRendered &&
  !form.hasWrapperEnded &&
  !form.awaitsForm &&
  !form.lacksData &&
  check(drawnInForm(form));

/** Checks and marks these items in every row. */
export const validateRows = (rows: MultiForm, items: ItemConfig[]): boolean =>
  allPass(drawnInRows(rows, items));

/**
 * Checks the items of a tab's form. The check ends at the first invalid field that belongs directly
 * to the form.
 */
export function validateTabItems(items: ItemConfig[], find: FindField): boolean {
  let isValid = true;
  for (const item of items) {
    if (allPass(drawnItems([item], find))) continue;
    if (!item.children?.length) return false;
    isValid = false;
  }
  return isValid;
}
