import { spread } from './colours';
import type { Plot } from './plot';

/** Returns the points that are parts of a whole. Only a value above 0 can be one. */
export function partsOf({ series: [{ points, numbers }], labels, palette, settings }: Plot) {
  // A point keeps its colour when the one before it falls to 0.
  const colours = spread(palette, points.length);
  return points.flatMap(({ value, color, alpha = 100 }, pointIndex) => {
    if (value === null || value <= 0) return [];
    return {
      name: labels[pointIndex] ?? '',
      value,
      valueText: settings.values.areShown ? numbers.value(value) : '',
      colour: color ?? (colours[pointIndex] as string),
      opacity: alpha / 100,
      pointKey: { seriesIndex: 0, pointIndex },
    };
  });
}
