import { holderOf, publish } from '#core/registries/publish';
import { isEmpty, isFunction } from '#core/values/kinds';
import type { Count } from '../../contract/definition';
import { type AmountSettings, shownAmount } from './amounts';
import { plainAmount } from './plainAmount';

interface AmountConfig {
  value?: unknown;
  curr?: string;
  currAppend?: string;
  decimalPrecision?: Count;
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

datatypeFormatter.registerHandler('AMOUNT', (config: AmountConfig) => {
  const { value, curr, currAppend: appendCurrMode, decimalPrecision } = config;
  return isEmpty(value)
    ? value
    : shownAmount(value, { currency: curr?.trim(), appendCurrMode, decimalPrecision });
});

/** Returns the text of an input without the focus. The type "POSITIVE" shows no negative amount. */
export function amountInInput(
  value: unknown,
  settings: AmountSettings & { vType?: string },
): string {
  const { currency: curr, appendCurrMode: currAppend, decimalPrecision, vType } = settings;
  if (vType === 'POSITIVE' && plainAmount(value).includes('-')) return '';
  const config: AmountConfig = { value, curr, currAppend, decimalPrecision };
  return String(datatypeFormatter.getHandler('AMOUNT', config) ?? '');
}

publish('vq.lib.DatatypeFormatter', holderOf(datatypeFormatter));
