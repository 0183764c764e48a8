import { isObject, isString } from '#core/values/kinds';

/**
 * Returns one entry of a form's configuration. The server sends it as JSON text, and a designer as
 * a record. An invalid text counts as empty, so that the form can still be drawn.
 */
export function entryOf(jsonConf: unknown, name: string): Record<string, unknown> {
  try {
    const entry = (isString(jsonConf) ? JSON.parse(jsonConf) : jsonConf)?.[name];
    return isObject(entry) ? entry : {};
  } catch {
    return {};
  }
}
