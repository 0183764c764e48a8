import { isEmpty } from '#core/values/kinds';
import { isTabPanel } from '#forms/checks/formWalk';
import type { ItemConfig } from '#forms/contract/itemConfig';
import type { FormManager } from '#forms/manager/formManager';
import { holdsRows } from '#forms/manager/wrapperRequests';
import { isUploadPanel } from '#forms/uploads/uploadPanels';
import { $ } from '#kit/document/jquery';
import type { FormElements } from '../../fields/base/formElements';
import { addBox, createCell, hiddenCell, shelfClass, showCell } from '../cells';
import type { DrawnItem, ItemIndex } from '../itemIndex';
import type { Placement } from '../placedItem';
import { showStored } from '../showStored';

type ChangedForm = Pick<FormManager, 'changedFields'>;

type TabItem = DrawnItem & Partial<FormElements> & Pick<Placement, 'parentContainer'>;

/** The state in which each component of a tab was first drawn. */
const firstStates = new WeakMap<DrawnItem, string>();

/** The value that each kept field had when its tab was closed. */
const lastValues = new WeakMap<DrawnItem, unknown>();

/** Returns the components inside an element. Each container comes before its children. */
const itemsIn = (element: HTMLElement): TabItem[] =>
  [...element.querySelectorAll<HTMLElement>('[data-item-type]')].flatMap((cell) => {
    const item = cell.parentCt as TabItem | undefined;
    return item?.parentContainer === cell ? [item] : [];
  });

const stateOf = ({ parentContainer, enabledByCode, readOnly, allowBlank, fieldLabel }: TabItem) =>
  [parentContainer.hidden, enabledByCode, readOnly, allowBlank, fieldLabel].join();

/**
 * Returns whether a component must be kept, because a new one would know only the item and the
 * model.
 */
function holdsMore(item: TabItem, { changedFields }: ChangedForm): boolean {
  // A new field would show the item's initial value again, although the user has cleared it.
  const wasEmptied = !isEmpty(item.initialValue) && isEmpty(item.getValue?.());
  const wasChanged =
    item.storeUpdated === true ||
    changedFields.has(item.itemId ?? '') ||
    stateOf(item) !== firstStates.get(item);
  const field: DrawnItem = item;
  if (isUploadPanel(field)) {
    return wasChanged || field.uploadReady().length > 0 || field.fileUploadedFlag;
  }
  return wasChanged || wasEmptied || holdsRows(field) || isTabPanel(field);
}

/** Keeps components of a panel's closed tabs alive but hidden, until their tab is drawn again. */
export class Shelf {
  private readonly element: HTMLElement;

  constructor(
    panelCell: HTMLElement,
    private readonly itemIndex: ItemIndex,
    private readonly form: ChangedForm,
  ) {
    this.element = addBox(panelCell, shelfClass);
    this.element.hidden = true;
  }

  /** Remembers how a tab was drawn, so that `keepFrom` can tell what code has changed since. */
  noteStates(content: HTMLElement): void {
    for (const item of itemsIn(content)) {
      if (!firstStates.has(item)) firstStates.set(item, stateOf(item));
    }
  }

  /**
   * Moves the components that must be kept out of a tab's content, which the caller then empties.
   */
  keepFrom(content: HTMLElement, tabId: string): void {
    for (const item of itemsIn(content)) {
      const cell = item.parentContainer;
      if (!content.contains(cell) || !holdsMore(item, this.form)) continue;
      // The holder replaces the containers around the cell, which may have hidden it.
      const holder = createCell();
      holder.dataset.tabId = tabId;
      showCell(holder, !content.contains(cell.parentElement?.closest(hiddenCell) ?? null));
      this.element.appendChild(holder).append(cell);
      this.itemIndex.shelve(item);
      for (const kept of itemsIn(holder)) {
        // A panel inside this tab has stored the values on its own shelf.
        if (kept.parentContainer.closest(`.${shelfClass}`) !== this.element) continue;
        lastValues.set(kept, kept.getValue?.());
      }
    }
  }

  /** Destroys the kept components of a tab. */
  drop(tabId: string): void {
    $(this.element)
      .children()
      .filter((_, holder) => holder.dataset.tabId === tabId)
      .remove();
  }
}

/** A field with the same id in another tab may have changed the value in the meantime. */
function catchUp(field: TabItem): void {
  const value = field.getValue?.();
  if (value !== lastValues.get(field)) showStored(field, value);
}

/** Replaces an item's new cell with its kept component. Returns false if there is none. */
export function takeFromShelf(
  item: ItemConfig,
  { itemIndex, parentContainer }: Placement,
): boolean {
  const cell = itemIndex.unshelve(item)?.parentContainer;
  const holder = cell?.parentElement;
  if (!cell || !holder) return false;
  for (const kept of itemsIn(holder)) catchUp(kept);
  parentContainer.replaceWith(cell);
  holder.remove();
  return true;
}
