import { needs } from '../needs';
import { vq } from '../root';
import { type GroupingStyle, groupAmount, usStyle } from './grouping';

declare global {
  interface VqRoot {
    amountFormatter: typeof amountFormatter;
  }
}

/** A plain amount has no groups, and "." as its decimal sign. */
export const isPlainAmount = (text: string): boolean => /^-?(\d+(\.\d*)?|\.\d+)$/.test(text);

const separator = (given: string) => (given === 'S' ? ' ' : given);

/** An invalid group size would make the grouping endless. */
const size = (given: string | undefined, usual: number) =>
  Number(given) >= 1 ? Number(given) : usual;

export function usersStyle(): GroupingStyle {
  const format = needs.preferences.getAmountFormatJson() ?? {};
  const groupSize = size(format.groupSize, usStyle.groupSize);
  return {
    groupSeparator: separator(format.groupSeparator ?? usStyle.groupSeparator),
    decimalSeparator: separator(format.decimalSeparator || usStyle.decimalSeparator),
    groupSize,
    leadingGroupSize: size(format.leadingGroupSize, groupSize),
  };
}

const instance = {
  /**
   * Returns the amount in the user's format, or the empty text if the value is not a plain amount.
   */
  basicFormatter(value: unknown, decimals?: number | string): string {
    // Databases write ".5" and "-.5".
    const amount = String(value)
      .trim()
      .replace(/^(-?)\.(?=\d)/, '$10.');
    return isPlainAmount(amount) ? groupAmount(amount, decimals, usersStyle()) : '';
  },
};

export const amountFormatter = { getInstance: () => instance };

vq.amountFormatter = amountFormatter;
