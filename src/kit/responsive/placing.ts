import type { Placement } from '@floating-ui/dom';
import { LOGGER } from '#core/log/logger';
import type { Point } from '../document/gestures/followPointer';

let library: typeof import('@floating-ui/dom') | undefined;
let lastPlacing: Promise<unknown> = Promise.resolve();

/**
 * Nothing needs a position before the first tap, so the library is not loaded for the first screen.
 */
export async function loadPlacing(): Promise<void> {
  try {
    library ??= await import('@floating-ui/dom');
  } catch (error) {
    LOGGER.error('The placing library could not be loaded.', error);
  }
}

/**
 * Hides the box until its position is known. Unlike with `visibility`, it can still take the focus.
 */
async function waitUnseen({ style }: HTMLElement): Promise<void> {
  Object.assign(style, { opacity: '0', pointerEvents: 'none' });
  await loadPlacing();
  Object.assign(style, { opacity: '', pointerEvents: '' });
}

const rectangleAt = ({ left, top }: Point) => ({
  getBoundingClientRect: () => new DOMRect(left - scrollX, top - scrollY),
});

/**
 * Puts a box beside its anchor, on a side where the window has room. The position is calculated
 * once, since both move along when the page scrolls. A box that may cover its anchor does so if no
 * side has room.
 */
export async function placeBeside(
  anchor: Element | Point,
  box: HTMLElement,
  placement: Placement,
  distance = 0,
  mayCover = !(anchor instanceof Element),
): Promise<Placement> {
  if (!library) await waitUnseen(box);
  // If the library has failed to load, the styles determine the position.
  if (!library) return placement;
  const { computePosition, flip, offset, shift } = library;
  // On a narrow phone, a tip often fits neither to the left nor to the right of its anchor.
  const turns = !mayCover && /^(left|right)/.test(placement);
  const middleware = [
    offset(distance),
    flip({ fallbackAxisSideDirection: turns ? 'start' : 'none' }),
    shift({ padding: 4, crossAxis: mayCover }),
  ];
  const reference = anchor instanceof Element ? anchor : rectangleAt(anchor);
  // The anchor may be in a box that is still being positioned, as a day of a calendar is.
  const placing = lastPlacing.then(async () => {
    const position = await computePosition(reference, box, { placement, middleware });
    Object.assign(box.style, { left: `${position.x}px`, top: `${position.y}px`, right: 'auto' });
    return position.placement;
  });
  lastPlacing = placing.catch(() => undefined);
  return placing;
}
