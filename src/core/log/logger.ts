import { needs } from '../needs';
import { vq } from '../root';
import { isObject } from '../values/kinds';

const levels = ['log', 'debug', 'info', 'warn', 'error', 'assert', 'trace'] as const;

export type Logger = Record<(typeof levels)[number], (...values: unknown[]) => void>;

declare global {
  interface VqRoot {
    Console: Logger;
    setLogEnable: typeof setLogEnable;
  }
  var LOGGER: Logger;
}

function cover(record: Record<string, unknown>): Record<string, unknown> {
  const covered = { ...record };
  const csrfName = needs.systemPreferences.getCSRFKeyName();
  for (const name of [csrfName, 'GEO_LOCATION', 'password', 'captcha_math']) {
    if (name in covered) covered[name] = '***';
  }
  return covered;
}

/** Callers log whole requests, so the secrets in them are hidden here. */
function withoutSecrets(value: unknown): unknown {
  if (!isObject(value)) return value;
  const covered = cover(value);
  for (const part of ['params', 'data']) {
    const member = covered[part];
    if (isObject(member)) covered[part] = cover(member);
  }
  return covered;
}

const pageConsole = globalThis.console;

const audible: Logger = Object.create(pageConsole);
for (const level of levels) {
  audible[level] = (...values) => pageConsole[level](...(values.map(withoutSecrets) as []));
}

/** This object replaces the whole console, so it has all operations of one. */
const silent = Object.fromEntries(Object.keys(pageConsole).map((name) => [name, () => {}]));

export let LOGGER = audible;

/**
 * Switches all output on or off, including the page's own console. Only true or "true" switches it
 * on.
 */
export function setLogEnable(flag?: unknown): void {
  LOGGER = String(flag ?? '').toUpperCase() === 'TRUE' ? audible : (silent as Logger);
  globalThis.LOGGER = LOGGER;
  globalThis.console = LOGGER as Console;
}

globalThis.LOGGER = LOGGER;
vq.Console = audible;
vq.setLogEnable = setLogEnable;
