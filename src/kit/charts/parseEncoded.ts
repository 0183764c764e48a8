import { LOGGER } from '#core/log/logger';
import { decode } from '#core/values/encoding';
import { isArray, isObject } from '#core/values/kinds';
import { decodeIfText, htmlDecode } from '#core/values/texts';

function withoutReferences(value: unknown): unknown {
  if (isArray(value)) return value.map(withoutReferences);
  if (!isObject(value)) return decodeIfText(value);
  return Object.fromEntries(
    Object.entries(value).map(([name, member]) => [htmlDecode(name), withoutReferences(member)]),
  );
}

/**
 * Servers write character references either into the whole JSON text or only into its values. In a
 * value, a `&quot;` that was resolved before the JSON is parsed would end that value too early.
 */
function parse(text: string): unknown {
  try {
    return withoutReferences(decode(text));
  } catch {
    return decode(htmlDecode(text));
  }
}

/**
 * Reads a JSON text of an answer. One that cannot be parsed is logged, and the chart is drawn
 * without it.
 */
export function parseEncoded(text: string): unknown {
  try {
    return parse(text);
  } catch {
    LOGGER.error('The answer of a chart holds a text that is no JSON:', text);
    return undefined;
  }
}
