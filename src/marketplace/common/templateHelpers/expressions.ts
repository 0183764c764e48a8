import { LOGGER } from '#core/log/logger';
import { isFunction, isObject } from '#core/values/kinds';
import { condition } from '#kit/templateHelpers/conditions';
import { loadWithCompiler } from '#workspace/templates/engine';
import { util } from '../util';

let evaluate: (expression: string, record: unknown) => unknown;

loadWithCompiler(async () => {
  ({ evaluate } = await import('./evaluate'));
});

const ownMember = (owner: unknown, name: string): unknown =>
  Object.hasOwn(Object(owner), name) ? (owner as Record<string, unknown>)[name] : undefined;

/** Templates cannot reach what the browser offers, such as `eval` or `location`. */
const isOfBrowser = (value: unknown): boolean =>
  isFunction(value)
    ? String(value).includes('[native code]')
    : value instanceof Object && !isObject(value);

const resultOf = (found: unknown, receiver: object, given: unknown[]): unknown =>
  isFunction(found) ? found.apply(receiver, given as never[]) : found;

/** Returns the value of an expression in the context of the template, or undefined if it has none. */
function x(this: unknown, ...parts: unknown[]): unknown {
  const expression = parts.join('');
  try {
    return evaluate(expression, this);
  } catch (error) {
    LOGGER.warn(expression, error, Object.keys(Object(this)));
  }
}

function holds(this: unknown, ...parts: unknown[]): boolean {
  return Boolean(x.apply(this, parts));
}

export const expressionValues = {
  x,
  z: x,

  /** Returns the member with this name of the marketplace's helper object. */
  u(name: string, ...given: unknown[]): unknown {
    if (Object.hasOwn(util, name)) return resultOf(ownMember(util, name), util, given);
    LOGGER.error(`util.${name} is not a function nor a property`);
  },

  /** Returns the value at a path such as "vq.zav.hasOrders", or calls a function of a server's script. */
  g(path = '', ...given: unknown[]): unknown {
    const [name = '', ...members] = path.split('.');
    const start = ownMember(globalThis, name);
    const found = isOfBrowser(start) ? undefined : members.reduce<unknown>(ownMember, start);
    if (found !== undefined && found !== null) return resultOf(found, {}, given);
    LOGGER.warn(`window.${path} is not a function nor a property`);
  },
};

export const expressionBlocks = { xif: condition(holds), zif: condition(holds) };
