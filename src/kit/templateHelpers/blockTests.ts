import type { HelperOptions } from 'handlebars';
import { needs } from '../../core/needs';
import { isArray, isObject } from '../../core/values/tests';

type Values = unknown[];

/** Shows its block while the test holds for the values, else the other part. */
export const blockTest = (test: (...values: Values) => boolean) =>
  function (this: unknown, ...given: Values): string {
    const { fn, inverse } = given.pop() as HelperOptions;
    return test.apply(this, given) ? fn(this) : inverse(this);
  };

const areSame = (one: unknown, other: unknown) => one === other;

/** As the engine's own `if` sees it. */
const isSomething = (value: unknown) => (isArray(value) ? value.length > 0 : Boolean(value));

/** The preferences and the templates do not agree on capitals. */
const isFramework = (name: unknown) =>
  String(name).toUpperCase() === String(needs.systemPreferences.getFramework()).toUpperCase();

export const blockTests = {
  condchk: blockTest(areSame),
  if_eq: blockTest(areSame),
  condnotequals: blockTest((one, other) => one !== other),
  if_one_equals: blockTest((value, ...wanted) => wanted.includes(value)),
  if_Or: blockTest((...values) => values.some(isSomething)),
  if_even: blockTest((number) => Number(number) % 2 === 0),
  condObj: blockTest((value) => isObject(value) || isArray(value)),
  hasKey: blockTest((map, key) => Object.hasOwn(Object(map), String(key))),
  isNotFramework: blockTest((name) => !isFramework(name)),
};
