/*
 * Turns the config of an item into a cell with the component that fits it, and records that
 * component by its cell so that it can be found through the document. Groups and repeated rows
 * draw their children with drawItem again, so one call on the root draws the whole tree.
 */
import type { FormField } from '#forms/contract/field';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { hasRows } from '#forms/rows/rowItems';
import { components } from './components';
import { Field } from './field';
import { Rows } from './rows';
import { Uploads } from './uploads';

/** An item that contains others. It can only be shown and hidden. */
class Group implements FormField {
  constructor(
    private readonly cell: HTMLElement,
    item: ItemConfig,
  ) {
    for (const child of item.children ?? []) drawItem(cell, child);
  }

  show(): void {
    this.cell.hidden = false;
  }

  hide(): void {
    this.cell.hidden = true;
  }

  isVisible = () => !this.cell.closest('[hidden]');
}

function componentOf(cell: HTMLElement, item: ItemConfig): FormField {
  // Repeated rows have children too, so they must be recognised before the test for a group.
  if (hasRows(item)) return new Rows(cell, item, drawItem);
  if (item.xtype === 'wux-fileuploadpanel') return new Uploads(cell, item);
  return item.children?.length ? new Group(cell, item) : new Field(cell, item);
}

export function drawItem(parent: Element, item: ItemConfig): HTMLElement {
  const cell = document.createElement('div');
  // An item without an id of its own is found by its form's id.
  cell.dataset.itemId = item.itemId ?? item.formId;
  cell.hidden = item.visibleInd === 'N';
  parent.append(cell);
  // Recorded only when the component is complete, so the cells inside it are recorded before it.
  components.set(cell, componentOf(cell, item));
  return cell;
}
