import { holderOf, publish } from '#core/registries/publish';
import { isEmpty, isFunction } from '#core/values/kinds';
import { shownAmount } from './amounts';

interface AmountConfig {
  value?: unknown;
  curr?: string;
  currAppend?: string;
}

const handlers = new Map<string, unknown>();

/** Holds the display formatters by data type. Business code may add its own, or replace one. */
export const datatypeFormatter = {
  registerHandler(id: string, handler: unknown): void {
    handlers.set(id, handler);
  },

  /** Returns what the handler makes of the configuration. An entry that is no function is the result. */
  getHandler(id: string, config?: object): unknown {
    const handler = handlers.get(id);
    if (isFunction(handler)) return handler(config as never);
    return handler === null ? {} : handler;
  },
};

datatypeFormatter.registerHandler('AMOUNT', ({ value, curr, currAppend }: AmountConfig) =>
  isEmpty(value) ? value : shownAmount(value, { currency: curr, appendCurrMode: currAppend }),
);

publish('vq.lib.DatatypeFormatter', holderOf(datatypeFormatter));
