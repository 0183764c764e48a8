import { apply, clone } from '#core/values/copy';
import { isEmpty } from '#core/values/kinds';

/** The pairs of the URL hash as plain text. They are neither encoded nor decoded. */
export type AddressPairs = Record<string, string>;

const emptyPairs = (): AddressPairs => Object.create(null);

/** Pairs without a value are left out of an address. */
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

/** `reload` only distinguishes two addresses that are otherwise the same. */
export function saySame(one: AddressPairs, other: AddressPairs): boolean {
  const sorted = ({ reload: _, ...pairs }: AddressPairs) => told(pairs).sort().join('&');
  return sorted(one) === sorted(other);
}

/** These say what a screen shows first, so only the address that has them counts. */
const passingKeys = ['incdId', 'incId', 'filterType', 'preProductId'];

/**
 * All other keys keep their last value until an address changes it, or until an empty address
 * clears all keys.
 */
export class AddressHistory {
  private soFar = emptyPairs();
  /** Readers get this copy, so their changes do not reach later addresses. */
  latest = emptyPairs();

  /** An empty address may stand for certain pairs. */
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
