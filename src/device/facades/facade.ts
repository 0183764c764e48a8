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

/** Every facade has a copy of this. */
const about = { provider: 'Varnel Technology' };

/** How an operation of a facade calls the handler's operation of the same name. */
interface Passage<Operation extends Listener> {
  /** Returns the handler's arguments, if they differ from the caller's. */
  pass?(...given: Parameters<Operation>): unknown[];
  /**
   * The name of the operation in the log. By default, it consists of the facade's name and its own.
   */
  label?: string;
  /** The log uses this instead of the operation's name if the feature is not supported. */
  feature?: string;
  /** Omits the line in the log. */
  quiet?: boolean;
  /** Runs if no handler supports the operation. */
  skipped?(...given: Parameters<Operation>): void;
}

type Facade<Operations> = Operations & typeof about & { setHandler(handler: object): void };

interface Handler {
  [operation: string]: Listener | undefined;
  /** Gets the reporting operation of a facade that has a state. */
  init?: Listener;
  /** Stops what a replaced handler is still running. */
  stop?: Listener;
}

/**
 * The framework uses the phone's services only through facades, which contain no platform code.
 * Each gets its handler when the device is ready. Before that, the operations only log that they
 * are not supported.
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
