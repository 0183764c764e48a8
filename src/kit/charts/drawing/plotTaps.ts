import type { Owner } from '#core/components/lifetime';
import { listen } from '../../document/listen';
import { type Plot, type PointKey, pointKeyOf } from '../options/plot';
import type { Canvas } from './library';

/** A tap selects a point of a line from this many pixels away. */
const reach = 22;

function nearestLinePoint(canvas: Canvas, plot: Plot, x: number, y: number): PointKey | undefined {
  if (!canvas.containPixel('grid', [x, y])) return undefined;
  let nearest: PointKey | undefined;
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
 * Calls back once for each tap on a point, and ignores the second tap of a hasty user. It waits for
 * the page's own click. The library's click comes before that one, so the page's click would hit
 * whatever the tap has opened. On a slow phone it also comes twice, or not at all.
 */
export function watchTaps(
  owner: Owner,
  canvas: Canvas,
  plot: Plot,
  onTap: (pointKey: PointKey) => void,
) {
  const element = canvas.getDom();
  let pressed: PointKey | undefined;
  let hasScrolled = false;
  listen(owner, element, 'pointerdown', () => {
    [pressed, hasScrolled] = [undefined, false];
  });
  canvas.on('mousedown', ({ data }) => {
    pressed = pointKeyOf(data);
  });
  canvas.on('datazoom', () => {
    hasScrolled = true;
  });
  listen(owner, element, 'click', (event) => {
    if (hasScrolled) return;
    const { clientX = 0, clientY = 0 } = event;
    const { left, top } = element.getBoundingClientRect();
    const pointKey = pressed ?? nearestLinePoint(canvas, plot, clientX - left, clientY - top);
    if (pointKey) onTap(pointKey);
  });
}
