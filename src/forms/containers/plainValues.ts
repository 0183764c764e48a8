import { isArray, isObject } from '#core/values/kinds';
import type { ModelData } from '../model/modelData';

const isRecord = (value: unknown): value is ModelData =>
  isObject(value) && [null, Object.prototype].includes(Object.getPrototypeOf(value));

function isPlain(value: unknown, around: unknown[]): boolean {
  if (isArray(value) || isRecord(value)) return !around.includes(value);
  return value === null || ['string', 'number', 'boolean'].includes(typeof value);
}

function copy(value: unknown, outer: unknown[]): unknown {
  const around = [...outer, value];
  if (isArray(value)) {
    return value.filter((one) => isPlain(one, around)).map((one) => copy(one, around));
  }
  if (!isObject(value)) return value;
  const members = Object.entries(value).filter(([, member]) => isPlain(member, around));
  return Object.fromEntries(members.map(([name, member]) => [name, copy(member, around)]));
}

/**
 * Returns a deep copy without functions, elements, instances and cycles, because a form's data is
 * sent as JSON.
 */
export const plainValues = (record: object) => copy(record, []) as ModelData;
