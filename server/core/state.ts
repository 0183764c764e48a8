import type { Context, Marketplace } from './marketplace';

/**
 * Declares state of which each server has its own, made at its first use. Returns the function
 * that reads it, which other features and tests may import.
 */
export function perServer<State>(make: (marketplace: Marketplace) => State) {
  const read = (marketplace: Marketplace): State => {
    const { states } = marketplace;
    if (!states.has(read)) states.set(read, make(marketplace));
    return states.get(read) as State;
  };
  return read;
}

/** Declares state of which each user of a server has their own. It outlasts their sessions. */
export function perUser<State>(make: (context: Context) => State) {
  const statesOf = perServer(() => new Map<string, State>());
  return (context: Context): State => {
    const states = statesOf(context);
    const { name } = context.user;
    if (!states.has(name)) states.set(name, make(context));
    return states.get(name) as State;
  };
}
