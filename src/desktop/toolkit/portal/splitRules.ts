/** Settings of a column that limit how far the bars beside it can be moved. */
export interface SplitSettings {
  /** The width that the content of the column needs, such as a form. */
  resizeWidth?: number;
  containsAppWidget?: boolean;
}

export interface SplitColumn extends SplitSettings {
  /** The width on the page, in pixels. */
  width: number;
}

/** A bar stands in the gap after each column but the last, and usually fills it. */
export const barWidth = 5;

const leastWidth = 100;

const sum = (values: number[]): number => values.reduce((total, value) => total + value, 0);

/** Returns the least and the greatest width of each column. */
function rangeOf(widths: number[]): [least: number, greatest: number] {
  const { length } = widths;
  const total = sum(widths);
  const least = Math.min(total / length, leastWidth);
  return [least, total - least * (length - 1)];
}

/** Returns the least and the greatest width that the bar after a column can give that column. */
export function barLimits(columns: SplitColumn[], position: number): [least: number, most: number] {
  const [least, greatest] = rangeOf(columns.map(({ width }) => width));
  const [left, ...behind] = columns.slice(position) as [SplitColumn, ...SplitColumn[]];
  const [right] = behind;
  const { width, resizeWidth } = left;
  let min = least;
  let max = width + (right?.width ?? 0) - least;
  if (resizeWidth) {
    if (left.containsAppWidget) min = resizeWidth;
    if (right?.containsAppWidget) max = resizeWidth;
    else if (!left.containsAppWidget) max = greatest;
  }
  // The columns behind the bar must stay on the page.
  const room = width + sum(behind.map((column) => column.width - least));
  max = Math.min(max, room);
  return [Math.min(min, max), max];
}

/** Returns the widths after one column has got a new one. The columns behind it share the difference. */
export function widthsAfterDrag(widths: number[], position: number, width: number): number[] {
  const [least, greatest] = rangeOf(widths);
  let change = width - (widths[position] ?? width);
  return widths.map((old, index) => {
    if (index === position) return width;
    if (index < position || !change) return old;
    const wanted = old - change;
    const given = Math.min(Math.max(wanted, least), greatest);
    change = given - wanted;
    return given;
  });
}

/** Returns the widths after some columns have got new ones. The others share the rest as they did before. */
export function widthsAround(widths: number[], given: (number | undefined)[]): number[] {
  const isFree = (_: unknown, index: number) => given[index] === undefined;
  const rest = Math.max(sum(widths) - sum(given.map((width) => width ?? 0)), 0);
  const free = sum(widths.filter(isFree));
  return widths.map((width, index) => given[index] ?? (width * rest) / (free || 1));
}

/** Returns the share of each column in the whole width, together with the gap after it. */
export function sharesOf(widths: number[], gap: number): number[] {
  const last = widths.length - 1;
  const total = sum(widths) + gap * last;
  return widths.map((width, index) => (width + (index < last ? gap : 0)) / total);
}
