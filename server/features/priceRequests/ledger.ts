import type { Context } from '../../core/marketplace';
import { perUser } from '../../core/state';
import { versionOf } from '../../core/versions';
import { type PriceChange, productKey } from './priceChange';
import type { Status } from './states';

export interface PriceRequest {
  reference: string;
  status: Status;
  /** Increased whenever the data are stored, so that nobody acts on data that they have not seen. */
  version: number;
  data: PriceChange;
  /** The version of the published price when the request was made for this product. */
  madeFor: string;
  maker: string;
  madeOn: Date;
  /** The checker's remark. */
  remark?: string;
}

/**
 * Returns what the maker and the checker read. To delete a price, nobody enters a reason, and the one for which the price
 * was published would make this look like a request for that price.
 */
export const shownData = ({ status, data }: PriceRequest): PriceChange =>
  status === 'DA' || status === 'DE'
    ? { ...data, REASON: 'Deletion of the published price' }
    : data;

interface Ledger {
  /** The newest request comes first. */
  requests: PriceRequest[];
  live: PublishedPrices;
  lastNumber: number;
}

/** The published prices by the keys of their products. */
type PublishedPrices = Map<string, PriceChange>;

/** Returns the version of what is published for a product, which may be nothing yet. */
export const publishedVersion = (live: PublishedPrices, data: PriceChange): string =>
  versionOf(live.get(productKey(data)) ?? null).VERSION;

const change = (PRODUCT: string, REASON: string, prices: Record<number, string>): PriceChange => ({
  PRODUCT,
  REASON,
  PRICES: { FROM_QTY: Object.keys(prices), PRICE: Object.values(prices) },
});

const lamp = change('Desk lamp', 'New supplier', { 1: '799', 50: '749' });
const paper = change('A4 paper, ream', 'Yearly review', { 1: '230', 100: '215' });
const fan = change('Ceiling fan', 'First listing', { 1: '2150' });
const cooler = change('Water cooler', 'First listing', { 1: '18500' });
const shelf: PriceChange = {
  PRODUCT: 'Steel shelf',
  REASON: 'Discount for schools',
  PRICES: [
    { FROM_QTY: '1', PRICE: '3400' },
    { FROM_QTY: '20', PRICE: '3150' },
  ],
};

/** The oldest request comes first. */
const startRequests: [status: Status, daysAgo: number, data: PriceChange, remark?: string][] = [
  ['AO', 21, paper],
  ['AO', 12, lamp],
  ['RJ', 8, change('Whiteboard', 'Higher freight', { 1: '2900' }), 'Attach the freight bill.'],
  ['RA', 5, change('Office chair', 'Dearer steel', { 1: '4900', 10: '4650' })],
  ['RA', 4, change('Ceiling fan', 'Summer offer', { 1: '1990' })],
  ['DA', 3, cooler],
  ['SAVE_DRAFT', 2, shelf],
  ['SAVE_DRAFT', 1, change('School bench', 'Dearer timber', { 1: '5200', 25: '4950' })],
];

const day = 24 * 60 * 60 * 1000;

export const makerOf = ({ user }: Context): string =>
  String(user.settings?.setLoggedInUserName ?? user.name);

export const referenceOf = (number: number) => `PR-${number}`;

export const ledgerOf = perUser((context): Ledger => {
  const firstNumber = 1001;
  const live = new Map([lamp, paper, fan, cooler].map((one) => [productKey(one), one]));
  const requests = startRequests.map(([status, daysAgo, data, remark], index) => ({
    reference: referenceOf(firstNumber + index),
    status,
    version: 1,
    data,
    madeFor: publishedVersion(live, data),
    maker: makerOf(context),
    madeOn: new Date(context.now().getTime() - daysAgo * day),
    remark,
  }));
  return {
    requests: requests.reverse(),
    live,
    lastNumber: firstNumber + requests.length - 1,
  };
});
