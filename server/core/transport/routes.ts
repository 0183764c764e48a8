/*
 * Chooses a route by path and fields. A route's name is a path pattern, optionally followed by "?"
 * and the fields it requires. `findRoute` keeps the names that fit, sorts them and takes the
 * first.
 */
import type { Route } from '../feature';
import type { Fields } from './request';

function fitsPath(pattern: string, path: string): boolean {
  const [start = '', end] = pattern.split('*');
  if (end === undefined) return path === pattern;
  return path.length >= pattern.length && path.startsWith(start) && path.endsWith(end);
}

function fits(name: string, path: string, fields: Fields): boolean {
  const [pattern = '', query] = name.split('?');
  const hasField = ([field, value]: [string, string]) =>
    Object.hasOwn(fields, field) && (value === '' || fields[field] === value);
  // A field without a value, as in "?x", only has to be present. Without a query the list is empty
  // and the path alone decides.
  return fitsPath(pattern, path) && [...new URLSearchParams(query)].every(hasField);
}

/**
 * Negative puts `one` first: "/a?x=1" (6 characters) comes before "/a" (2). Names that tie keep
 * the order of the map.
 */
const bySpecificity = (one: string, other: string) =>
  Number(one.includes('*')) - Number(other.includes('*')) || other.length - one.length;

/** Returns the route that matches best. One without `*` is better than one with it, and then a longer one is better. */
export function findRoute(routes: Map<string, Route>, path: string, fields: Fields) {
  const [best] = [...routes.keys()].filter((name) => fits(name, path, fields)).sort(bySpecificity);
  return best === undefined ? undefined : routes.get(best);
}
