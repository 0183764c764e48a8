import { isPlainAmount, usersStyle } from '#core/numbers/amountFormatter';
import { groupAmount } from '#core/numbers/grouping';
import { isArray } from '#core/values/kinds';
import {
  type CheckRules,
  judge,
  judgeWithMessage,
  type LengthLimits,
  lengthLimitsOf,
  rulesWith,
  type Verdict,
} from '../../checks/judge';
import type { Count } from '../../contract/definition';
import { amountToEdit, cutDecimals, plainAmount, unfilled } from './plainAmount';

/** In a spinner and a slider the lengths are the bounds of the number. */
export interface Bounds extends LengthLimits {
  minValue?: Count;
  maxValue?: Count;
}

export interface StepSettings extends Bounds {
  decimalPrecision?: Count;
  stepValue?: Count;
}

/** Returns a value or a bound as a number, or nothing for what is none. */
export function numberOf(stored: unknown): number | undefined {
  const plain = plainAmount(stored);
  return isPlainAmount(plain) ? Number(plain) : undefined;
}

function rangeOf(bounds: Bounds): { min?: number; max?: number } {
  const { minLength, maxLength } = lengthLimitsOf(bounds);
  // A `minValue` of 0 yields to a length, but is a bound where it stands alone.
  return {
    min: numberOf(minLength) ?? numberOf(bounds.minValue),
    max: numberOf(maxLength) ?? numberOf(bounds.maxValue),
  };
}

const precisionOf = ({ decimalPrecision }: StepSettings) =>
  Math.max(0, Number.parseInt(String(decimalPrecision), 10) || 0);

/** A spinner for whole numbers keeps a fraction that the user has typed. */
const decimalsIn = (plain: string, settings: StepSettings) =>
  precisionOf(settings) || (unfilled(plain).split('.')[1] ?? '').length;

/** Cuts off the decimals that a spinner doesn't show. */
export const withShownDecimals = (plain: string, settings: StepSettings): string =>
  cutDecimals(plain, decimalsIn(plain, settings));

/** Returns the value as plain text, or the bound that it lies beyond. */
export function withinBounds(stored: unknown, bounds: Bounds): string {
  const { min = -Infinity, max = Infinity } = rangeOf(bounds);
  const number = numberOf(stored) ?? Number.NaN;
  if (number < min) return plainAmount(min);
  return plainAmount(number > max ? max : stored);
}

/**
 * Returns the value after one press of an arrow, or undefined for a value that is no number. It
 * counts in units of the last decimal, so that no floating-point noise shows.
 */
export function stepped(
  stored: unknown,
  direction: 1 | -1,
  settings: StepSettings,
): string | undefined {
  const plain = plainAmount(stored) || '0';
  if (!isPlainAmount(plain)) return undefined;
  const scale = 10 ** decimalsIn(plain, settings);
  const step = numberOf(settings.stepValue);
  const decimalStep = step ? Math.round(step * scale) : 1;
  const units = precisionOf(settings) ? decimalStep : (Math.trunc(step ?? 1) || 1) * scale;
  return withinBounds((Math.round(Number(plain) * scale) + direction * units) / scale, settings);
}

/** Returns a spinner's value in the user's format. */
export function shownNumber(stored: unknown, settings: StepSettings): string {
  const plain = plainAmount(stored);
  if (!isPlainAmount(plain)) return amountToEdit(plain);
  return groupAmount(plain, decimalsIn(plain, settings), usersStyle());
}

export function judgeSpinner(stored: unknown, rules: CheckRules): Verdict {
  const ownFault = (text: string) => (isPlainAmount(text) ? undefined : '');
  return judgeWithMessage(
    plainAmount(stored),
    rulesWith(rules, { ownFault }),
    'ERR_INVALID_NUMBER',
  );
}

export function sliderRange(bounds: Bounds, usualMax = 100): { min: number; max: number } {
  const { min = 0, max } = rangeOf(bounds);
  return { min, max: max || usualMax };
}

/** Reads a list, a number or a text such as "20,40", and returns one position for each thumb. */
export function sliderPositions(stored: unknown): number[] {
  const entries = isArray(stored) ? stored : String(stored ?? '').split(',');
  return entries.flatMap((entry) => numberOf(entry) ?? []);
}

/** Returns where so many thumbs stand without a value: one at the start, several from end to end. */
export function defaultPositions(count: number, bounds: Bounds): number[] {
  const { min, max } = sliderRange(bounds);
  const distance = (max - min) / Math.max(count - 1, 1);
  return Array.from({ length: count }, (_, index) => min + Math.round(index * distance));
}

/** Returns a slider's value with each thumb moved within the range. */
export function withinRange(stored: unknown, bounds: Bounds): string {
  const { min, max } = sliderRange(bounds);
  return sliderPositions(stored)
    .map((position) => Math.min(Math.max(position, min), max))
    .join();
}

/** A slider's lengths are its range, so they do not measure the text of its value. */
export const judgeSlider = (stored: unknown, rules: CheckRules): Verdict =>
  judge(sliderPositions(stored).join(), rulesWith(rules, { minLength: '', maxLength: '' }));
