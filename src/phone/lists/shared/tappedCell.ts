import { controlAt, controlsIn } from '#kit/document/markup/controls';

const address = '[data-item-data]';

function distanceTo(value: Element, clientY: number): number {
  const { top, bottom } = value.getBoundingClientRect();
  return Math.max(top - clientY, clientY - bottom, 0);
}

/**
 * Returns the cell that a tap in a row means. The cells of a card are only as wide as their words, so a tap beside them
 * means the nearest value, unless it presses a control.
 */
export function tappedCell(target: Element, clientY: number): HTMLElement | undefined {
  const cell = controlAt(target, address);
  if (cell) return cell;
  const card = controlAt(target, '.vq-list-cards td');
  if (!card || controlAt(target, 'a, button')) return undefined;
  return controlsIn(card, `.vq-listview-val${address}`)
    .filter((value) => value.getClientRects().length > 0)
    .sort((one, other) => distanceTo(one, clientY) - distanceTo(other, clientY))[0];
}
