export const columns = ['NO', 'CITY', 'BUYER', 'SELLER', 'STATE', 'AMT', 'WEIGHT', 'NOTE'] as const;

export type Parcel = Record<(typeof columns)[number], string>;

export const total = 945;

/** All numbers have the same length, so that none is part of another. */
export const createParcels = (count: number): Parcel[] =>
  Array.from({ length: count }, (_, index) => index + 1).map((number) => ({
    NO: `N-${String(number).padStart(5, '0')}`,
    CITY: number % 2 === 1 ? 'Pune' : 'Agra',
    BUYER: `Buyer ${number % 17}`,
    SELLER: `Seller ${number % 23}`,
    STATE: ['open', 'sent', 'paid'][number % 3] as string,
    AMT: String(number * 10),
    WEIGHT: String((number * 7) % 100),
    NOTE: `Parcel ${number} of ${count}`,
  }));

const parcels = createParcels(total);

/** Replaces the server for both lists, so that they sort the same records in the same way. */
export function fetchPage(start: number, limit: number, isDescending: boolean): Parcel[] {
  const ordered = isDescending
    ? parcels.toSorted((one, other) => other.NO.localeCompare(one.NO))
    : parcels;
  return ordered.slice(start, start + limit).map((parcel) => ({ ...parcel }));
}
