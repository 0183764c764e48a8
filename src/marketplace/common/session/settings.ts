import { ns } from '#core/values/namespace';

/** The start-up puts the server's values beside the operation that reads them. */
const globals = ns('vq.zav.globals') as Record<string, unknown>;

/**
 * Returns a value of the marketplace for this user by its key, or the empty text when there is
 * none.
 */
export const getValueForKey = (key: string): unknown =>
  Object.hasOwn(globals, key) ? (globals[key] ?? '') : '';

Object.assign(globals, { getValueForKey });
