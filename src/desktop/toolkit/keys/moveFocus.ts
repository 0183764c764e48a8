import { isMirrored } from '../base/isMirrored';
/** Returns where a side arrow points: forward is where the text runs, also from right to left. */
export function sideStep({ key, target }: KeyboardEvent): 1 | -1 | 0 {
  if (key !== 'ArrowLeft' && key !== 'ArrowRight') return 0;
  const forward = isMirrored(target as Element) ? 'ArrowLeft' : 'ArrowRight';
  return key === forward ? 1 : -1;
}

interface FocusPath {
  /** The entries stand side by side, so that the side arrows move. */
  isRow?: boolean;
  /** After the last entry comes the first. */
  wraps?: boolean;
}

/** Returns the place to which a key leads from a place in a list, or nothing for any other key. */
export function placeByKey(
  event: KeyboardEvent,
  place: number,
  count: number,
  { isRow, wraps }: FocusPath = {},
): number | undefined {
  const { key, ctrlKey, altKey, metaKey } = event;
  if (ctrlKey || altKey || metaKey || !count) return undefined;
  if (key === 'Home') return 0;
  if (key === 'End') return count - 1;
  const step = isRow ? sideStep(event) : Number(key === 'ArrowDown') - Number(key === 'ArrowUp');
  if (!step) return undefined;
  // From outside the list, the arrows lead to its nearer end.
  if (place < 0) return step > 0 ? 0 : count - 1;
  const next = place + step;
  return wraps ? (next + count) % count : Math.min(Math.max(next, 0), count - 1);
}

const takesFocus = (entry: HTMLElement): boolean =>
  entry.checkVisibility({ visibilityProperty: true }) && !entry.matches(':disabled');

/**
 * Moves the focus among the entries of a tab strip, menu, list or tree with the arrows, Home and End, and
 * returns the entry that has it now. Only that one is then reached with Tab. The key is used up.
 */
export function moveFocus(
  event: KeyboardEvent,
  entries: Iterable<HTMLElement>,
  path?: FocusPath,
): HTMLElement | undefined {
  const all = [...entries];
  const open = all.filter(takesFocus);
  const place = open.findIndex((entry) => entry.contains(event.target as Node));
  const next = open[placeByKey(event, place, open.length, path) ?? -1];
  if (!next) return undefined;
  event.preventDefault();
  event.stopPropagation();
  for (const entry of all) entry.tabIndex = entry === next ? 0 : -1;
  next.focus();
  return next;
}
