import { ownGlobal } from '#core/values/ownGlobal';
import { whenLoaded } from '#kit/windows/failedModule';

type Operation = (...given: never[]) => unknown;

/** The app's own operations. A script of the server may have put another one in their place. */
const own: Record<string, Operation> = {};

const globalOperation = (name: string) => ownGlobal(name) as Operation | undefined;

function publishUnlessTaken(name: string, operation: Operation): void {
  if (!globalOperation(name)) Object.assign(globalThis, { [name]: operation });
}

/**
 * Makes operations global, so that scripts of the server can call and replace them, even before this file loads. The app
 * calls the returned ones, which run what is global by then.
 */
export function publishOperations<Operations extends object>(operations: Operations): Operations {
  Object.assign(own, operations);
  const callers = Object.entries(operations).map(([name, operation]) => {
    publishUnlessTaken(name, operation);
    const call = function (this: unknown, ...given: never[]) {
      return globalOperation(name)?.apply(this, given);
    };
    return [name, call];
  });
  return Object.fromEntries(callers);
}

/** Makes operations global whose code loads when a script calls one of them. That code then publishes them. */
export function publishLater(names: string[], load: () => Promise<unknown>): void {
  for (const name of names) {
    publishUnlessTaken(name, (...given) =>
      own[name] ? own[name](...given) : whenLoaded(name, load(), () => own[name]?.(...given)),
    );
  }
}
