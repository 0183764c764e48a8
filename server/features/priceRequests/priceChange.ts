import type { Settings } from '../../core/startUp/preferences';
import { inRupees } from '../orders/records/money';

export const modelId = 'PRICE_CHANGE';

interface Price {
  FROM_QTY?: unknown;
  PRICE?: unknown;
}

/** The form's data. The rows are a list of records, or a list of values for each field. */
export interface PriceChange {
  PRODUCT?: string;
  REASON?: string;
  PRICES?: Price[] | { FROM_QTY?: unknown[]; PRICE?: unknown[] };
}

export interface Fault {
  message: string;
  field?: string;
}

/**
 * Tells apart products, which have no number. Keyboards of phones add a space after a suggested word, and they may begin it
 * with a capital letter, so neither makes another product.
 */
export const productKey = ({ PRODUCT }: PriceChange): string => PRODUCT?.trim().toLowerCase() ?? '';

/** Returns the rows in which the user has entered something. */
export function pricesOf({ PRICES = [] }: PriceChange): Price[] {
  const asRecords = ({ FROM_QTY = [], PRICE = [] }: { FROM_QTY?: unknown[]; PRICE?: unknown[] }) =>
    Array.from({ length: Math.max(FROM_QTY.length, PRICE.length) }, (_, index) => ({
      FROM_QTY: FROM_QTY[index],
      PRICE: PRICE[index],
    }));
  const rows = Array.isArray(PRICES) ? PRICES : asRecords(PRICES ?? {});
  return rows.filter((row) => row?.FROM_QTY || row?.PRICE);
}

export function faultsOf(change: PriceChange): Fault[] {
  const faults: Fault[] = [];
  if (!change.PRODUCT?.trim()) faults.push({ message: 'A value is needed', field: 'Product' });
  if (!change.REASON?.trim()) faults.push({ message: 'A value is needed', field: 'Reason' });
  const prices = pricesOf(change);
  const isSound = ({ FROM_QTY, PRICE }: Price) => Number(FROM_QTY) > 0 && Number(PRICE) > 0;
  if (prices.length === 0 || !prices.every(isSound)) {
    faults.push({ message: 'A quantity and a price above 0 are needed', field: 'Prices' });
  }
  return faults;
}

/** Returns the prices in one line, as the lists show them to this user. */
export const priceText = (change: PriceChange, settings: Settings): string =>
  pricesOf(change)
    .filter(({ PRICE }) => Number(PRICE) > 0)
    .map(({ FROM_QTY, PRICE }) => {
      const price = inRupees(Number(PRICE), settings);
      return Number(FROM_QTY) > 1 ? `${price} (${FROM_QTY}+)` : price;
    })
    .join(', ');
