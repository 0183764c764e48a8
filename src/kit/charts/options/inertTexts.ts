import { isArray, isFunction, isObject, isString } from '#core/values/kinds';

const names = new RegExp(Object.getOwnPropertyNames(Object.prototype).join('|'), 'g');

/** Nobody sees this character, and it has no width. */
const joint = '\u200c';

const divide = (name: string): string => `${name[0]}${joint}${name.slice(1)}`;

/**
 * Returns options with the same texts for the reader. The chart library keeps the width of each text in a plain object,
 * by that text. A city named "__proto__" would so change every object of the page.
 */
export function inertTexts<Given>(given: Given): Given;
export function inertTexts(given: unknown): unknown {
  if (isString(given)) return given.replace(names, divide);
  if (isArray(given)) return given.map((one) => inertTexts(one));
  if (isFunction(given)) return (...values: never[]) => inertTexts(given(...values));
  if (!isObject(given)) return given;
  return Object.fromEntries(Object.entries(given).map(([name, one]) => [name, inertTexts(one)]));
}
