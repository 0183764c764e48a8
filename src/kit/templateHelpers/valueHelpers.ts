import type { HelperOptions } from 'handlebars';
import { escapeWritten } from '#workspace/templates/engine';

type Values = Record<string, (...given: never[]) => unknown>;

/**
 * Makes helpers of functions that return a value. Many templates call them as empty blocks, whose
 * results the engine does not escape, so they are escaped here.
 */
export const valueHelpers = (values: Values) =>
  Object.fromEntries(
    Object.entries(values).map(([name, compute]) => [
      name,
      function (this: unknown, ...given: unknown[]): unknown {
        const { fn } = given.pop() as Partial<HelperOptions>;
        const value = compute.apply(this, given as never[]);
        return fn ? escapeWritten(value) : value;
      },
    ]),
  );
