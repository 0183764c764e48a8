export const rowBox = 'input[data-item-checker]';

/**
 * Returns whether a row is selected. The row that the arrow keys have reached has the same class, so the check box
 * counts. Only cards in groups have none.
 */
export const isTicked = (row: Element): boolean =>
  row.querySelector<HTMLInputElement>(rowBox)?.checked ?? row.matches('.vq-row-active');
