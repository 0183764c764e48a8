import { apply, clone } from '#core/values/copy';
import { isEmpty } from '#core/values/kinds';

/** Holds the pairs of the URL hash as plain text: nobody encodes or decodes them on the way. */
export type AddressPairs = Record<string, string>;

const emptyPairs = (): AddressPairs => Object.create(null);

/** Pairs without a value count for nothing when an address is written. */
const told = (pairs: object): [string, string][] =>
  Object.entries(pairs).filter(([, value]) => !isEmpty(value));

export function readPairs(text: string): AddressPairs {
  const pairs = emptyPairs();
  for (const pair of text ? text.split('&') : []) {
    const [key = '', value] = pair.split('=');
    pairs[key] = value as string;
  }
  return pairs;
}

const joined = (pairs: [string, unknown][]): string =>
  pairs.map(([key, value]) => `${key}=${value ?? ''}`).join('&');

export const writePairs = (pairs: object): string => joined(told(pairs));

/** Also writes the pairs without a value. */
export const writeAllPairs = (pairs: object): string => joined(Object.entries(pairs));

/** `reload` only makes two addresses differ that say the same. */
export function saySame(one: AddressPairs, other: AddressPairs): boolean {
  const sorted = ({ reload: _, ...pairs }: AddressPairs) => told(pairs).sort().join('&');
  return sorted(one) === sorted(other);
}

/** These say what a screen is to show first, so they count only for the address that brings them. */
const passingKeys = ['incdId', 'incId', 'filterType', 'preProductId'];

/**
 * Any other key keeps its last value until an address gives it another one, or an empty address
 * clears all keys.
 */
export class AddressHistory {
  private soFar = emptyPairs();
  /** Readers get this copy, so that nobody can change what is written later. */
  latest = emptyPairs();

  /** An empty address may stand for some pairs. */
  constructor(private readonly ofEmptyAddress: object = {}) {}

  take(text: string): void {
    for (const key of passingKeys) delete this.soFar[key];
    this.soFar = text
      ? apply(this.soFar, readPairs(text))
      : apply(emptyPairs(), this.ofEmptyAddress);
    this.latest = clone(this.soFar);
  }

  mergedWith(pairs?: object): AddressPairs {
    return apply(clone(this.soFar), pairs) as AddressPairs;
  }
}
