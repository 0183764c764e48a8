import { vq } from '#core/root';

declare global {
  interface VqRoot {
    entitlement: typeof entitlements;
  }
}

export interface Entitlement {
  PRODUCT: string;
  SUBPROD: string;
  FUNCTION: string;
}

const entitled = new Set<string>();

const keyOf = (...codes: string[]): string => codes.join('|');

/** Holds what the user may do. */
export const entitlements = {
  setEntitlementMetadata(given: Entitlement[] | '' | null): void {
    for (const { PRODUCT, SUBPROD, FUNCTION } of given || []) {
      entitled.add(keyOf(PRODUCT, SUBPROD, FUNCTION));
    }
  },
  isEntitled: (product: string, subProduct: string, fn: string): boolean =>
    entitled.has(keyOf(product, subProduct, fn)),
};

vq.entitlement = entitlements;
