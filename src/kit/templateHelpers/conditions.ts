import type { HelperOptions } from 'handlebars';
import { needs } from '#core/needs';
import { isArray, isObject } from '#core/values/kinds';
import { decodeIfText } from '#core/values/texts';
import { isSomething } from '#workspace/templates/engine';

type Values = unknown[];

/**
 * Makes a block helper that draws its block if the test holds, and otherwise its `else` part. As an
 * argument of another helper it has no block, and returns the result of the test. The test gets the
 * server's texts without their character references.
 */
export const condition = (test: (...values: Values) => boolean) =>
  function (this: unknown, ...given: Values): string | boolean {
    const { fn, inverse } = given.pop() as Partial<HelperOptions>;
    const holds = test.apply(this, given.map(decodeIfText));
    return (holds ? fn : inverse)?.(this) ?? holds;
  };

const areSame = (one: unknown, other: unknown) => one === other;

/** The preferences and the templates differ in upper and lower case. */
const isFramework = (name: unknown) =>
  String(name).toUpperCase() === String(needs.systemPreferences.getFramework()).toUpperCase();

export const conditions = {
  condchk: condition(areSame),
  if_eq: condition(areSame),
  condnotequals: condition((one, other) => one !== other),
  if_one_equals: condition((value, ...wanted) => wanted.includes(value)),
  if_Or: condition((...values) => values.some(isSomething)),
  if_even: condition((number) => Number(number) % 2 === 0),
  condObj: condition((value) => isObject(value) || isArray(value)),
  hasKey: condition((map, key) => Object.hasOwn(Object(map), String(key))),
  isNotFramework: condition((name) => !isFramework(name)),
};
