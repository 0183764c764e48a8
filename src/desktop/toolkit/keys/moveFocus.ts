import { isMirrored } from '../base/isMirrored';
/**
 * Returns 1 if a side arrow points forward in the text, -1 if it points back, and 0 for other keys. On a page from
 * right to left, forward is left.
 */
export function sideStep({ key, target }: KeyboardEvent): 1 | -1 | 0 {
  if (key !== 'ArrowLeft' && key !== 'ArrowRight') return 0;
  const forward = isMirrored(target as Element) ? 'ArrowLeft' : 'ArrowRight';
  return key === forward ? 1 : -1;
}

interface FocusPath {
  /** True if the entries stand side by side, so that the side arrows move. */
  isRow?: boolean;
  /** True if the first entry follows the last one. */
  wraps?: boolean;
}

/** Returns the index to which a key leads from an index in a list, or nothing for any other key. */
export function indexByKey(
  event: KeyboardEvent,
  index: number,
  count: number,
  { isRow, wraps }: FocusPath = {},
): number | undefined {
  const { key, ctrlKey, altKey, metaKey } = event;
  if (ctrlKey || altKey || metaKey || !count) return undefined;
  if (key === 'Home') return 0;
  if (key === 'End') return count - 1;
  const step = isRow ? sideStep(event) : Number(key === 'ArrowDown') - Number(key === 'ArrowUp');
  if (!step) return undefined;
  // If the focus is outside the list, an arrow leads to the nearer end.
  if (index < 0) return step > 0 ? 0 : count - 1;
  const next = index + step;
  return wraps ? (next + count) % count : Math.min(Math.max(next, 0), count - 1);
}

const takesFocus = (entry: HTMLElement): boolean =>
  entry.checkVisibility({ visibilityProperty: true }) && !entry.matches(':disabled');

/**
 * Moves the focus among the entries of a tab strip, menu, list or tree with the arrows, Home and End, and returns the
 * entry that has it now. From then on Tab reaches only that entry. The event is cancelled.
 */
export function moveFocus(
  event: KeyboardEvent,
  entries: Iterable<HTMLElement>,
  path?: FocusPath,
): HTMLElement | undefined {
  const all = [...entries];
  const open = all.filter(takesFocus);
  const index = open.findIndex((entry) => entry.contains(event.target as Node));
  const next = open[indexByKey(event, index, open.length, path) ?? -1];
  if (!next) return undefined;
  event.preventDefault();
  event.stopPropagation();
  for (const entry of all) entry.tabIndex = entry === next ? 0 : -1;
  next.focus();
  return next;
}
