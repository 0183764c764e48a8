import { ns } from '#core/values/namespace';

/** The start-up adds the server's values to the object that has the operation for reading them. */
const globals = ns('vq.zav.globals') as Record<string, unknown>;

/** Returns a setting of the marketplace for this user, or an empty text if there is none. */
export const getValueForKey = (key: string): unknown =>
  Object.hasOwn(globals, key) ? (globals[key] ?? '') : '';

Object.assign(globals, { getValueForKey });
