import { vq } from '#core/root';

declare global {
  interface VqRoot {
    compareNumber: typeof compareNumber;
  }
}

type Numeric = number | string | null | undefined;

const read = (value: Numeric): number => Number.parseFloat(String(value));

/**
 * Returns whether the value lies between the limits or on one. A limit that is not set refuses
 * nothing.
 */
export const compareNumber = (value: Numeric, maximum: Numeric, minimum: Numeric): boolean =>
  !(read(value) > read(maximum) || read(value) < read(minimum));

vq.compareNumber = compareNumber;
