import type { ItemConfig } from '../contract/itemConfig';
import { findField } from './findField';
import type { LiveForm } from './liveForm';

/** A server may send null for an empty list. */
type Items = ItemConfig[] | null | undefined;

const stands = (items: Items, itemId: string): boolean =>
  (items ?? []).some((item) => item.itemId === itemId || stands(item.children, itemId));

const standsInTab = (items: Items, itemId: string): boolean =>
  (items ?? []).some(({ itemType, children }) =>
    itemType === 'TABPANEL' ? stands(children, itemId) : standsInTab(children, itemId),
  );

/**
 * Returns whether a field will only be drawn later, with its tab or with a form that was added. A
 * binding may draw no tab but the open one.
 */
export const isUndrawn = (form: LiveForm, itemId: string): boolean =>
  !findField(form, itemId) &&
  (form.awaitsForm ||
    form.awaitedTabs.size > 0 ||
    standsInTab(form.formData?.children, itemId) ||
    stands([...form.addedTabs], itemId));
