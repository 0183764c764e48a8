import type { Action } from '../../core/feature';
import { onlyFor, ownOrganisation } from '../../core/sessions/roles';
import { perServer } from '../../core/state';
import type { Fields } from '../../core/transport/request';
import { refuseOlder, versionOf } from '../../core/versions';
import { type MarketOffer, marketOffers } from '../catalogue/offers';
import { accepted, refused } from '../forms/submitAnswers';
import { SELLER } from '../orders/records/parties';

interface Price {
  ARTICLE: string;
  /** In rupees, without tax. */
  NET_PRICE: number;
  /** Only an article that is in the catalogue has an offer. */
  OFFER_ID?: string;
}

const longestList = 100;

const isPrice = ({ ARTICLE, NET_PRICE }: Partial<Price>): boolean =>
  Boolean(ARTICLE?.trim()) && Number(NET_PRICE) > 0;

/** The seller's price list. At first it has the seller's offers. */
export const pricesOf = perServer((marketplace): { list: Price[] } => ({
  list: marketOffers(marketplace)
    .filter(({ SUPPLIER_ID }) => SUPPLIER_ID === SELLER.orgId)
    .map(({ TITLE, PRICE, OFFER_ID }) => ({ ARTICLE: TITLE, NET_PRICE: PRICE, OFFER_ID })),
}));

/** An article that the seller has removed and adds again only has its name, but its offer still needs the price. */
function withOffers(prices: Price[], offers: MarketOffer[]): Price[] {
  const listed = new Set(prices.map(({ OFFER_ID }) => OFFER_ID));
  return prices.map((price) => {
    if (price.OFFER_ID) return price;
    const name = price.ARTICLE.toLowerCase();
    const offer = offers.find(
      (one) => one.TITLE.toLowerCase() === name && !listed.has(one.OFFER_ID),
    );
    if (!offer) return price;
    listed.add(offer.OFFER_ID);
    return { ...price, OFFER_ID: offer.OFFER_ID };
  });
}

/** Stores the whole list, or nothing at all. The catalogue shows the new names and prices. */
export const savePrices: Action = onlyFor(['seller'], (fields: Fields, context) => {
  const { PRICES = '[]', VERSION: version } = fields;
  ownOrganisation(context, SELLER.orgId);
  const list: Partial<Price>[] = JSON.parse(PRICES);
  if (!list.every(isPrice)) return refused('Each row needs an article and a price above 0.');
  if (list.length > longestList) return refused(`The list can have ${longestList} rows.`);
  const offers = marketOffers(context).filter(({ SUPPLIER_ID }) => SUPPLIER_ID === SELLER.orgId);
  const sent = list.map(({ ARTICLE = '', NET_PRICE, OFFER_ID }) => ({
    ARTICLE: ARTICLE.trim(),
    NET_PRICE: Number(NET_PRICE),
    OFFER_ID,
  }));
  const prices = withOffers(sent, offers);
  refuseOlder('The price list', { version, stored: pricesOf(context).list, next: prices });
  for (const { OFFER_ID, ARTICLE, NET_PRICE } of prices) {
    const offer = offers.find((one) => one.OFFER_ID === OFFER_ID);
    // Under its old name, the article would be offered at the price of another one.
    if (offer) Object.assign(offer, { TITLE: ARTICLE, PRICE: NET_PRICE });
  }
  pricesOf(context).list = prices;
  return accepted('Your price list is saved.', versionOf(prices));
});
