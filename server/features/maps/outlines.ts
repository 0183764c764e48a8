import type { Point } from './countries';

/** The length of a tile's sides in its own units. The app shows a tile with half as many pixels. */
export const side = 512;

/** Outlines go on a little beyond the tile, where their ends don't show. */
const margin = 8;

/** Cuts off what lies beyond a limit. The direction is 1 for an upper limit and -1 for a lower one. */
function cut(outline: Point[], axis: 0 | 1, limit: number, direction: 1 | -1): Point[] {
  const isInside = (point: Point) => (limit - point[axis]) * direction >= 0;
  return outline.flatMap((point, index) => {
    const before = outline.at(index - 1) ?? point;
    if (isInside(point) === isInside(before)) return isInside(point) ? [point] : [];
    const share = (limit - before[axis]) / (point[axis] - before[axis]);
    const crossing: Point = [
      before[0] + share * (point[0] - before[0]),
      before[1] + share * (point[1] - before[1]),
    ];
    return isInside(point) ? [crossing, point] : [crossing];
  });
}

/** Writes the part of an outline that lies in the tile as an SVG path. What is too small to be seen has none. */
export function pathOf(outline: Point[]): string {
  const across = cut(cut(outline, 0, side + margin, 1), 0, -margin, -1);
  const inside = cut(cut(across, 1, side + margin, 1), 1, -margin, -1);
  const corners = inside.map(([x, y]) => `${Math.round(x)} ${Math.round(y)}`);
  const distinct = corners.filter((corner, index) => corner !== corners[index - 1]);
  return distinct.length > 2 ? `M${distinct.join(' ')}z` : '';
}
