import type { Listener } from '#core/events/observable';
import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { isFunction } from '#core/values/kinds';

declare global {
  interface VqEnv {
    about: typeof about;
    storage: VqEnvStorage;
    comm: VqEnvComm;
    util: VqEnvUtil;
  }
  interface VqEnvStorage {}
  interface VqEnvComm {}
  interface VqEnvUtil {}
}

/** Every facade carries a copy. */
const about = { provider: 'Varnel Technology' };

/** Describes how an operation of a facade reaches the handler's operation of the same name. */
interface Passage<Operation extends Listener> {
  /** The handler's arguments, where they are not the caller's. */
  pass?(...given: Parameters<Operation>): unknown[];
  /** The operation in the log, where it is not the facade's name and its own. */
  label?: string;
  /** The log names an unsupported feature by this instead of the operation's name. */
  feature?: string;
  /** Leaves the log line out. */
  quiet?: boolean;
  /** Runs when no handler supports the operation. */
  skipped?(...given: Parameters<Operation>): void;
}

type Facade<Operations> = Operations & typeof about & { setHandler(handler: object): void };

interface Handler {
  [operation: string]: Listener | undefined;
  /** Gets the report operation of a facade that keeps a state. */
  init?: Listener;
  /** Stops what a replaced handler has running. */
  stop?: Listener;
}

/**
 * The framework calls the phone's services only through facades, which hold no platform code. The shell
 * gives each its handler when the device is ready; until then the operations do nothing but say so.
 */
export function createFacade<Operations extends Record<keyof Operations, Listener>>(
  name: string,
  table: { [Name in keyof Operations]: Passage<Operations[Name]> },
  report?: Listener,
): Facade<Operations> {
  let handler: Handler | undefined;

  const forwarding = (operation: string, passage: Passage<Listener>): Listener => {
    const { pass, label = `${name}.${operation}`, feature = operation, quiet, skipped } = passage;
    return (...given) => {
      const run = handler?.[operation];
      if (isFunction(run)) return run.apply(handler, pass ? pass(...given) : given);
      if (!quiet) {
        LOGGER.debug(`${label} skipped : no handler or handler does not support ${feature}`);
      }
      skipped?.(...given);
    };
  };

  const operations = Object.entries<Passage<Listener>>(table).map(([operation, passage]) => [
    operation,
    forwarding(operation, passage),
  ]);
  return {
    ...about,
    ...(Object.fromEntries(operations) as Operations),
    setHandler(given: object) {
      handler?.stop?.();
      if (report) (given as Handler).init?.(report);
      handler = given as Handler;
    },
  };
}

Object.assign(vq.env, { about, storage: {}, comm: {}, util: {} });
