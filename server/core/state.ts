import type { Context, Marketplace } from './marketplace';

/**
 * Declares state that each server has for itself, and makes on first use. Returns the function that reads it. Other
 * features and tests may import that function.
 */
export function perServer<State>(make: (marketplace: Marketplace) => State) {
  const read = (marketplace: Marketplace): State => {
    const { states } = marketplace;
    if (!states.has(read)) states.set(read, make(marketplace));
    return states.get(read) as State;
  };
  return read;
}

/** Declares state that each user of a server has for themselves. It outlasts their sessions. */
export function perUser<State>(make: (context: Context) => State) {
  const statesOf = perServer(() => new Map<string, State>());
  return (context: Context): State => {
    const states = statesOf(context);
    const { name } = context.user;
    if (!states.has(name)) states.set(name, make(context));
    return states.get(name) as State;
  };
}
