export interface Scale {
  min: number;
  max: number;
  interval: number;
}

/** Removes the rounding errors of a floating-point product. */
const tidy = (value: number) => Number(value.toPrecision(12));

function* roundIntervals(least: number): Generator<number, never> {
  for (let power = 10 ** Math.floor(Math.log10(least)); ; power *= 10) {
    for (const factor of [1, 2, 2.5, 5]) yield tidy(factor * power);
  }
}

/**
 * Returns a scale with round marks that includes 0 and all the values, with at most this many
 * steps. Where things are counted, the marks are whole numbers.
 */
export function roundScale(values: number[], mostSteps: number, isCount = false): Scale {
  const low = values.reduce((least, value) => Math.min(least, value), 0);
  const high = values.reduce((most, value) => Math.max(most, value), 0) || (low < 0 ? 0 : 1);
  // A scale on both sides of 0 needs two steps.
  const allowed = Math.max(mostSteps, 2);
  const intervals = roundIntervals(high / allowed - low / allowed);
  for (;;) {
    const interval = intervals.next().value;
    if (isCount && !Number.isInteger(interval)) continue;
    const [below, above] = [Math.floor(tidy(low / interval)), Math.ceil(tidy(high / interval))];
    if (above - below <= allowed) {
      return { min: tidy(below * interval), max: tidy(above * interval), interval };
    }
  }
}

export const stepsOf = ({ min, max, interval }: Scale): number =>
  Math.round((max - min) / interval);

export const marksOf = (scale: Scale): number[] =>
  Array.from({ length: stepsOf(scale) + 1 }, (_, step) => tidy(scale.min + step * scale.interval));

/** Raises the end of a scale, so that its marks meet the grid lines of another one. */
export const withSteps = (scale: Scale, steps: number): Scale => ({
  ...scale,
  max: Math.max(scale.max, tidy(scale.min + steps * scale.interval)),
});
