import { isEmpty } from '#core/values/kinds';
import type { FormDefinition, ItemDefinition } from '../contract/definition';
import { isRowTable } from '../rows/rowItems';

/** Is true for an item of the type "FORM", in any letter case, and for one marked as a form. */
export const isForm = ({ itemType, formInd }: ItemDefinition): boolean =>
  formInd === 'Y' || itemType?.toUpperCase() === 'FORM';

/** Returns the id of the form that an item stands for. A table of rows names it as its widget. */
export function subFormIdOf(item: ItemDefinition): string | undefined {
  if (isRowTable(item)) return item.widgetId || item.formId || item.itemId;
  return isForm(item) ? item.formId || item.itemId : undefined;
}

/** Lists the sub-forms at any depth below an item that bring no children of their own. */
export const missingSubForms = ({ children }: ItemDefinition): string[] =>
  (children || []).flatMap((child) =>
    isEmpty(child.children) ? subFormIdOf(child) || [] : missingSubForms(child),
  );

/**
 * Fills a sub-form item from its form's definition. What the item says about its place in the form
 * around it stays; the server sends the empty text for what an item leaves open.
 */
export function withDefinition(item: ItemDefinition, definition: FormDefinition): ItemDefinition {
  const { children, additionalData, bundleKey, formInd, totalColumns, ...form } = definition;
  const given = Object.entries(item).filter(([name, value]) => !isEmpty(value) || !(name in form));
  const filled: ItemDefinition = { ...form, ...Object.fromEntries(given), children };
  filled.additionalData = { ...item.additionalData, ...additionalData };
  filled.bundleKey = bundleKey || item.bundleKey;
  // A table shows some of the fields as its columns, whatever the form's own layout is.
  if (!isRowTable(item)) filled.totalColumns ||= totalColumns;
  return filled;
}
