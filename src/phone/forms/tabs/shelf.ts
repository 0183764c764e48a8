import { isEmpty } from '#core/values/kinds';
import { isTabPanel } from '#forms/checks/formWalk';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { isUploadPanel } from '#forms/uploads/uploadPanels';
import { $ } from '#kit/document/jquery';
import type { FormElements } from '../../fields/base/formElements';
import { addBox, createCell, hiddenCell, showCell } from '../cells';
import { type DrawnItem, holdsRows, type ItemIndex } from '../itemIndex';
import type { Placement } from '../placedItem';

/** A component that is drawn afresh knows only its item and the model. These would lose something. */
function holdsMore(item: DrawnItem): boolean {
  if (holdsRows(item) || isTabPanel(item)) return true;
  if (isUploadPanel(item)) return item.uploadReady().length > 0 || item.fileUploadedFlag;
  const field = item as Partial<FormElements>;
  // The item's own value would come back into a field that the user has emptied.
  const wasEmptied = !isEmpty(field.initialValue) && isEmpty(field.getValue?.());
  return wasEmptied || field.hasNewOptions === true;
}

/** Keeps components of a panel's shut tabs alive and out of sight, until their tab is drawn again. */
export class Shelf {
  private readonly element: HTMLElement;

  constructor(
    panelCell: HTMLElement,
    private readonly itemIndex: ItemIndex,
  ) {
    this.element = addBox(panelCell, 'vq-form__shelf');
    this.element.hidden = true;
  }

  /** Takes what must last out of a tab's content, which the caller then empties. */
  keepFrom(content: HTMLElement, tabId: string): void {
    for (const cell of content.querySelectorAll<HTMLElement>('[data-item-type]')) {
      const item = cell.parentCt as DrawnItem | undefined;
      if (item?.parentContainer !== cell || !content.contains(cell) || !holdsMore(item)) continue;
      // The holder stands for the containers around the cell, which may have hidden it.
      const holder = createCell();
      holder.dataset.tabId = tabId;
      showCell(holder, !content.contains(cell.parentElement?.closest(hiddenCell) ?? null));
      this.element.appendChild(holder).append(cell);
      this.itemIndex.shelve(item);
    }
  }

  /** Destroys what a tab has left here. */
  drop(tabId: string): void {
    $(this.element)
      .children()
      .filter((_, holder) => holder.dataset.tabId === tabId)
      .remove();
  }
}

/** Puts an item's kept component in the place of its new cell. Returns false if there is none. */
export function takeFromShelf(
  item: ItemConfig,
  { itemIndex, parentContainer }: Placement,
): boolean {
  const cell = itemIndex.unshelve(item)?.parentContainer;
  if (!cell) return false;
  const holder = cell.parentElement;
  parentContainer.replaceWith(cell);
  holder?.remove();
  return true;
}
