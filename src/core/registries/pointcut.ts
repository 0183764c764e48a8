import { isArray, isFunction, isObject } from '../values/kinds';

// Advice takes whatever the operation takes that it is woven into.
// biome-ignore lint/suspicious/noExplicitAny: see above
type Operation = (...given: any[]) => unknown;

/** Runs before the operation or, as a pair, before and after it. Either half may be missing. */
export type Advice = Operation | [before?: Operation | null, after?: Operation | null];
export type AdviceTable = Record<string, Advice>;

type Operations = Record<string, unknown>;

/** A class inherits the operations of functions, but these are not its own. */
const offers = (owner: Operations, name: string): boolean =>
  isFunction(owner[name]) && owner[name] !== (Function.prototype as unknown as Operations)[name];

function wrap(operation: Operation, [before, after]: (Operation | null | undefined)[]): Operation {
  return function (this: unknown, ...given) {
    before?.apply(this, given);
    const result = operation.apply(this, given);
    after?.apply(this, given);
    return result;
  };
}

/**
 * Adds advice to the operations of a class itself, so that it also applies to existing instances.
 * If any advice in the table is invalid, nothing changes.
 */
export function pointcut(target: object, table: AdviceTable): void {
  if (!isObject(table)) throw new TypeError('Advice must be a table of operation names.');
  const owners = [target, (target as { prototype: object }).prototype] as Operations[];
  const woven = Object.entries(table).flatMap(([name, advice]) => {
    const halves = isArray(advice) ? advice : [advice];
    if (!halves.every((half) => half === undefined || half === null || isFunction(half))) {
      throw new TypeError(`The advice for "${name}" is no function.`);
    }
    const advised = owners.filter((owner) => offers(owner, name));
    if (advised.length === 0) throw new TypeError(`The class has no operation "${name}".`);
    return advised.map((owner) => ({ owner, name, halves }));
  });
  for (const { owner, name, halves } of woven) {
    owner[name] = wrap(owner[name] as Operation, halves);
  }
}
