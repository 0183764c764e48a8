import type { Owner } from '#core/components/lifetime';
import { isSecondTap } from '#core/events/secondTap';
import { listen } from '../../document/listen';
import { type Place, type Plot, placeOf } from '../options/plot';
import type { Canvas } from './library';

/** A finger hits a point of a line from this many pixels away. */
const reach = 22;

function nearestLinePoint(canvas: Canvas, plot: Plot, x: number, y: number): Place | undefined {
  if (!canvas.containPixel('grid', [x, y])) return undefined;
  let nearest: Place | undefined;
  let least = reach;
  for (const [seriesIndex, { type, points }] of plot.series.entries()) {
    if (type === 'column' || plot.kind.isStacked) continue;
    for (const [pointIndex, { value }] of points.entries()) {
      if (value === null) continue;
      const at = plot.kind.isLying ? [value, pointIndex] : [pointIndex, value];
      const [pointX = 0, pointY = 0] = canvas.convertToPixel({ seriesIndex }, at);
      const distance = Math.hypot(pointX - x, pointY - y);
      if (distance < least) [nearest, least] = [{ seriesIndex, pointIndex }, distance];
    }
  }
  return nearest;
}

/**
 * Calls back once for each tap on a point. It waits for the page's own click: the library's comes
 * twice on a slow phone, or not at all, and before the page's, which then hits what the tap opened.
 * The second tap of a hasty user is left out.
 */
export function watchTaps(owner: Owner, canvas: Canvas, plot: Plot, onTap: (place: Place) => void) {
  const element = canvas.getDom();
  let pressed: Place | undefined;
  let hasScrolled = false;
  listen(owner, element, 'pointerdown', () => {
    [pressed, hasScrolled] = [undefined, false];
  });
  canvas.on('mousedown', ({ data }) => {
    pressed = placeOf(data);
  });
  canvas.on('datazoom', () => {
    hasScrolled = true;
  });
  listen(owner, element, 'click', (event) => {
    if (hasScrolled || isSecondTap(event)) return;
    const { clientX = 0, clientY = 0 } = event;
    const { left, top } = element.getBoundingClientRect();
    const place = pressed ?? nearestLinePoint(canvas, plot, clientX - left, clientY - top);
    if (place) onTap(place);
  });
}
