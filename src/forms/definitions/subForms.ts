import { isEmpty } from '#core/values/kinds';
import type { FormDefinition, ItemDefinition } from '../contract/definition';
import { isRowTable } from '../rows/rowItems';

/**
 * True for an item of the type "FORM", in upper or lower case, and for one that is marked as a
 * form.
 */
export const isForm = ({ itemType, formInd }: ItemDefinition): boolean =>
  formInd === 'Y' || itemType?.toUpperCase() === 'FORM';

/** Returns the id of an item's form. A table of rows names it as its widget. */
export function subFormIdOf(item: ItemDefinition): string | undefined {
  if (isRowTable(item)) return item.widgetId || item.formId || item.itemId;
  return isForm(item) ? item.formId || item.itemId : undefined;
}

/** Returns the sub-forms at any depth below an item that contain no children. */
export const missingSubForms = ({ children }: ItemDefinition): string[] =>
  (children || []).flatMap((child) =>
    isEmpty(child.children) ? subFormIdOf(child) || [] : missingSubForms(child),
  );

/**
 * Completes a sub-form item with its form's definition. What the item says about itself within the
 * outer form does not change. The server sends the empty text for everything that an item does not
 * define.
 */
export function withDefinition(item: ItemDefinition, definition: FormDefinition): ItemDefinition {
  const { children, additionalData, bundleKey, formInd, totalColumns, ...form } = definition;
  const given = Object.entries(item).filter(([name, value]) => !isEmpty(value) || !(name in form));
  const filled: ItemDefinition = { ...form, ...Object.fromEntries(given), children };
  filled.additionalData = { ...item.additionalData, ...additionalData };
  filled.bundleKey = bundleKey || item.bundleKey;
  // A table shows only some of the fields as columns, so the form's own layout does not apply.
  if (!isRowTable(item)) filled.totalColumns ||= totalColumns;
  return filled;
}
