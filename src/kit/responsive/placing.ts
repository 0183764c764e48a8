import type { Placement } from '@floating-ui/dom';

let library: typeof import('@floating-ui/dom') | undefined;

/** Nothing stands beside something else before the first tap, so the first screen does without it. */
export async function loadPlacing() {
  library ??= await import('@floating-ui/dom');
  return library;
}

/**
 * Puts a box beside its anchor, where the window has room for it. It is measured once, since both
 * move along when the page scrolls.
 */
export async function placeBeside(
  anchor: Element,
  box: HTMLElement,
  placement: Placement,
  distance = 0,
): Promise<Placement> {
  const { computePosition, flip, offset, shift } = library ?? (await loadPlacing());
  const middleware = [offset(distance), flip(), shift({ padding: 4 })];
  const place = await computePosition(anchor, box, { placement, middleware });
  Object.assign(box.style, { left: `${place.x}px`, top: `${place.y}px`, right: 'auto' });
  return place.placement;
}
