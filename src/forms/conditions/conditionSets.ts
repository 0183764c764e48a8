import { isArray, isEmpty, isObject } from '#core/values/kinds';
import { entryOf } from '../definitions/jsonConf';
import type { ModelData } from '../model/modelData';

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
export type ConditionStep = 'record' | 'forget' | 'act' | 'none';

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

/**
 * Returns whether the set applies when a form opens with these values. An empty value tells nothing
 * yet.
 */
function appliesAtStart(set: ConditionSet, data: ModelData): boolean {
  const recorded = new Map<string, boolean>();
  for (const condition of set.conditions) {
    const value = data[condition.id];
    if (isEmpty(value)) continue;
    const met = isMet(condition, value);
    const step = stepAfter(set, condition, met);
    if (step === 'act') return true;
    if (step === 'record') recorded.set(condition.id, met);
  }
  return recorded.size === set.conditions.length && [...recorded.values()].includes(true);
}

/** Returns what the conditions do to the fields of a form that opens with these values. */
export const actionsAtStart = (jsonConf: unknown, data: ModelData): FieldAction[] =>
  conditionSetsOf(jsonConf)
    .filter((set) => appliesAtStart(set, data))
    .flatMap(({ activity }) => activity);

export function stepAfter(
  { realtions }: ConditionSet,
  { rel }: Condition,
  met: boolean,
): ConditionStep {
  if (rel === 'or') return 'record';
  if (realtions.length === 1 && rel !== 'and') return met ? 'act' : 'none';
  if (met) return 'record';
  // If a set needs all of its tests, a failed one makes it incomplete again.
  return realtions.includes('and') && !realtions.includes('or') ? 'forget' : 'record';
}
