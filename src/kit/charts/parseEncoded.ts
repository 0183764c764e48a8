import { LOGGER } from '#core/log/logger';
import { decode } from '#core/values/encoding';
import { htmlDecode } from '#core/values/texts';

/**
 * Reads a JSON text of an answer. One that cannot be parsed is logged, and the chart is drawn
 * without it.
 */
export function parseEncoded(text: string): unknown {
  try {
    return decode(htmlDecode(text));
  } catch {
    LOGGER.error('The answer of a chart holds a text that is no JSON:', text);
    return undefined;
  }
}
