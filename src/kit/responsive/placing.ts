import type { Placement } from '@floating-ui/dom';
import { LOGGER } from '#core/log/logger';
import type { Point } from '../document/gestures/followPointer';

let library: typeof import('@floating-ui/dom') | undefined;
let lastPlacing: Promise<unknown> = Promise.resolve();

/** Nothing stands beside something else before the first tap, so the first screen does without it. */
export async function loadPlacing(): Promise<void> {
  try {
    library ??= await import('@floating-ui/dom');
  } catch (error) {
    LOGGER.error('The placing library could not be loaded.', error);
  }
}

/** Hides the box so that it does not show in a wrong place. Unlike `visibility`, this lets it take the focus. */
async function waitUnseen({ style }: HTMLElement): Promise<void> {
  Object.assign(style, { opacity: '0', pointerEvents: 'none' });
  await loadPlacing();
  Object.assign(style, { opacity: '', pointerEvents: '' });
}

const rectangleAt = ({ left, top }: Point) => ({
  getBoundingClientRect: () => new DOMRect(left - scrollX, top - scrollY),
});

/**
 * Puts a box beside its anchor, where the window has room for it. It is measured once, since both
 * move along when the page scrolls. One that may cover its anchor does so where no side has room.
 */
export async function placeBeside(
  anchor: Element | Point,
  box: HTMLElement,
  placement: Placement,
  distance = 0,
  mayCover = !(anchor instanceof Element),
): Promise<Placement> {
  if (!library) await waitUnseen(box);
  // If the library has failed to load, the box shows where the styles put it.
  if (!library) return placement;
  const { computePosition, flip, offset, shift } = library;
  const middleware = [offset(distance), flip(), shift({ padding: 4, crossAxis: mayCover })];
  const reference = anchor instanceof Element ? anchor : rectangleAt(anchor);
  // The anchor may stand in a box that is itself on the way to its place, as a day of a calendar does.
  const placing = lastPlacing.then(async () => {
    const place = await computePosition(reference, box, { placement, middleware });
    Object.assign(box.style, { left: `${place.x}px`, top: `${place.y}px`, right: 'auto' });
    return place.placement;
  });
  lastPlacing = placing.catch(() => undefined);
  return placing;
}
