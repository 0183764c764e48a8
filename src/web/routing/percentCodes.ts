import type { AddressPairs } from '#kit/layouts/addressPairs';

function decode(codes: string): string {
  try {
    return decodeURIComponent(codes);
  } catch {
    return codes;
  }
}

/** Decodes the values. A percent sign without a valid code stays as it is. */
export const decodePercents = (pairs: AddressPairs): AddressPairs =>
  Object.fromEntries(
    Object.entries(pairs).map(([key, value]) => [
      key,
      value?.replace(/(?:%[\da-f]{2})+/gi, decode),
    ]),
  );
