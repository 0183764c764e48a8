import { queryParameter } from '#core/values/encoding';

/** Returns a parameter of an address: the empty text if it has no value, and null if it is absent. */
export function getParameterByName(name: string, address?: string): string | null {
  const literalName = name.replace(/[^\w]/g, '\\$&');
  const match = new RegExp(`[?&]${literalName}(=[^&#]*)?(?:[&#]|$)`).exec(address || location.href);
  // Unlike `decodeURIComponent`, this reads "+" as a space and does not throw on a stray "%".
  return match && queryParameter(`value${match[1] ?? ''}`, 'value');
}

/** Returns the name of the first field of an address's query, or the empty text. */
export const firstParameterName = (address: string): string =>
  /\?([^=&#]*)/.exec(address)?.[1] ?? '';
