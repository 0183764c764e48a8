export function showCell(cell: HTMLElement, isShown: boolean): void {
  cell.hidden = !isShown;
}

export const hiddenCell = '[data-item-type][hidden]';

/** Only a hidden cell hides its item. An item in a collapsed field set still counts as visible. */
export const isCellShown = (cell: HTMLElement): boolean => !cell.closest(hiddenCell);

/** The class of the element in which a tab panel keeps components of its closed tabs. */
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
