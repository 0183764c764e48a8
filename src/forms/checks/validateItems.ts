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
 * The user could not correct a field that is hidden or disabled, so it is not checked. A tab panel's own check
 * would go through its shut tabs, too.
 */
const isChecked = ({ item, field, isShut }: DrawnItem) =>
  !isShut &&
  !isTabPanel(field) &&
  isDataItem(item) &&
  item.itemType !== 'HIDDEN' &&
  isShown(field) &&
  !field.isDisabled?.();

function passes(drawn: DrawnItem): boolean {
  const { item, field } = drawn;
  if (!field.validate || !isChecked(drawn) || field.validate()) return true;
  // The check of the upload panels follows, and marks them.
  if (item.itemType !== 'UPLOADPANEL') field.markInvalid?.(field.ErrMsgDetail);
  return false;
}

/** Marks and returns the invalid fields. A failure does not end the walk, so the user sees all faults at once. */
export const findFaults = (drawn: Iterable<DrawnItem>): FormField[] =>
  [...drawn].filter((one) => !passes(one)).map(({ field }) => field);

const allPass = (drawn: Iterable<DrawnItem>): boolean => findFaults(drawn).length === 0;

/**
 * Is the body of every wrapper's `doFormValidation`. Only a form that is drawn whole can be valid. A wrapper
 * may do more with the items than check them.
 */
export const validateForm = (
  form: WalkedForm & Pick<FormManager, 'formPanelRendered' | 'hasWrapperEnded' | 'awaitsForm'>,
  check = allPass,
): boolean =>
  form.formPanelRendered && !form.hasWrapperEnded && !form.awaitsForm && check(drawnInForm(form));

/** Checks and marks these items in every row. */
export const validateRows = (rows: MultiForm, items: ItemConfig[]): boolean =>
  allPass(drawnInRows(rows, items));

/** Checks the items of a tab's form. An invalid field that stands directly in it ends the check. */
export function validateTabItems(items: ItemConfig[], find: FindField): boolean {
  let isValid = true;
  for (const item of items) {
    if (allPass(drawnItems([item], find))) continue;
    if (!item.children?.length) return false;
    isValid = false;
  }
  return isValid;
}
