import { isObject, isString } from '#core/values/kinds';

/**
 * Returns one entry of a form's configuration, which the server sends as JSON text and a designer as
 * a record. A faulty text counts as empty, so that it never keeps a form from being drawn.
 */
export function entryOf(jsonConf: unknown, name: string): Record<string, unknown> {
  try {
    const entry = (isString(jsonConf) ? JSON.parse(jsonConf) : jsonConf)?.[name];
    return isObject(entry) ? entry : {};
  } catch {
    return {};
  }
}
