export function showCell(cell: HTMLElement, isShown: boolean): void {
  cell.hidden = !isShown;
}

export const hiddenCell = '[data-item-type][hidden]';

/** Only a hidden cell hides an item. One in a collapsed field set still counts as shown. */
export const isCellShown = (cell: HTMLElement): boolean => !cell.closest(hiddenCell);

/** A tab panel keeps components of its shut tabs in an element of this class. */
export const shelfClass = 'vq-form__shelf';

export function createCell(itemId = '', xtype = ''): HTMLElement {
  const cell = document.createElement('div');
  cell.className = `vq-formlayout-${itemId}`;
  cell.dataset.itemId = itemId;
  cell.dataset.itemType = xtype;
  return cell;
}

export function createBox(className: string, tag = 'div'): HTMLElement {
  const box = document.createElement(tag);
  box.className = className;
  return box;
}

export const addBox = (parent: HTMLElement, className: string, tag?: string): HTMLElement =>
  parent.appendChild(createBox(className, tag));
