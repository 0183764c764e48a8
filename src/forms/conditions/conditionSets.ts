import { isArray, isObject } from '#core/values/kinds';
import { entryOf } from '../definitions/jsonConf';

export interface Condition {
  /** The field whose value is tested. */
  id: string;
  op?: string;
  value?: unknown;
  /** "and" or "or", which connects the test with the others of its set. */
  rel?: string;
}

export interface FieldAction {
  id: string;
  action: string;
}

export interface ConditionSet {
  name: string;
  conditions: Condition[];
  activity: FieldAction[];
  /** The `id` of each condition. */
  fields: string[];
  /** The `rel` of each condition. */
  realtions: (string | undefined)[];
}

/** What a set does with the result of one of its tests. */
export type Step = 'record' | 'forget' | 'act' | 'none';

const equalityOperators = ['equals', 'isSelected', 'empty'];

const recordsOf = <Entry>(list: unknown) => (isArray(list) ? list.filter(isObject) : []) as Entry[];

export function conditionSetsOf(jsonConf: unknown): ConditionSet[] {
  const sets = entryOf(jsonConf, 'formconditions');
  return Object.entries(sets).map(([name, set]) => {
    const given: Record<string, unknown> = isObject(set) ? set : {};
    const conditions = recordsOf<Condition>(given.conditions);
    return {
      name,
      conditions,
      activity: recordsOf(given.activity),
      fields: conditions.map(({ id }) => id),
      realtions: conditions.map(({ rel }) => rel),
    };
  });
}

const pushintoArray = (value: unknown): unknown[] => (isArray(value) ? value : [value]);
const equalsCheck = (values: unknown[], { value }: Condition) => values.includes(value);
const notequalsCheck = (values: unknown[], { value }: Condition) => !values.includes(value);

/** An unknown operator counts as "notequals". */
export function isMet(condition: Condition, value: unknown): boolean {
  const check = equalityOperators.includes(condition.op ?? '') ? equalsCheck : notequalsCheck;
  return check(pushintoArray(value), condition);
}

export function stepAfter({ realtions }: ConditionSet, { rel }: Condition, met: boolean): Step {
  if (rel === 'or') return 'record';
  if (realtions.length === 1 && rel !== 'and') return met ? 'act' : 'none';
  if (met) return 'record';
  // If a set needs all of its tests, a failed one makes it incomplete again.
  return realtions.includes('and') && !realtions.includes('or') ? 'forget' : 'record';
}
