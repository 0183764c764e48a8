import { isArray, isObject } from '#core/values/kinds';

export interface Condition {
  /** Names the field whose value is tested. */
  id: string;
  op?: string;
  value?: unknown;
  /** Relates the test to the others of its set, by "and" or "or". */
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
}

/** What a set does about the result of one of its tests. */
export type Step = 'record' | 'forget' | 'act' | 'none';

const equalityOperators = ['equals', 'isSelected', 'empty'];

const recordsOf = <Entry>(list: unknown) => (isArray(list) ? list.filter(isObject) : []) as Entry[];

function parse(jsonConf?: string): unknown {
  try {
    return JSON.parse(jsonConf || '{}')?.formconditions;
  } catch {
    return undefined;
  }
}

/** A faulty text counts as no conditions, so that it never keeps a form from being drawn. */
export function conditionSetsOf(jsonConf?: string): ConditionSet[] {
  const sets = parse(jsonConf);
  return Object.entries(isObject(sets) ? sets : {}).map(([name, set]) => {
    const { conditions, activity } = isObject(set) ? set : ({} as Record<string, unknown>);
    return { name, conditions: recordsOf(conditions), activity: recordsOf(activity) };
  });
}

/** Every operator outside the equality family asks that the value is not among those of the field. */
export const isMet = ({ op = '', value }: Condition, values: unknown[]): boolean =>
  values.includes(value) === equalityOperators.includes(op);

export function stepAfter({ conditions }: ConditionSet, { rel }: Condition, met: boolean): Step {
  if (rel === 'or') return 'record';
  if (conditions.length === 1 && rel !== 'and') return met ? 'act' : 'none';
  if (met) return 'record';
  const relations = conditions.map((condition) => condition.rel);
  // A set that needs all of its tests is incomplete again as soon as one of them fails.
  return relations.includes('and') && !relations.includes('or') ? 'forget' : 'record';
}
