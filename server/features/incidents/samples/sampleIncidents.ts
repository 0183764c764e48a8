import type { Order } from '../../orders/records/order';
import type { Incident } from '../incident';
import { CATEGORIES, nameOfCategory } from '../records/officers';
import { daysAfter } from '../records/times';
import { withHistory } from './history';
import { onGoods, onServices, watchListing } from './onOffers';
import { onBid, onOrders } from './onOrders';
import type { SampleFacts } from './people';

/** New incidents are numbered from 1001 on. */
const LAST_ID = 1000;

/** This many of the latest incidents have the current version. */
const RECENT = 50;

/** The second officer handles every sixth incident. */
const ofSecondOfficer: SampleFacts = {
  DCEO_ID: CATEGORIES.desks.officerId,
  PRODUCT_CATEGORY_ID: CATEGORIES.desks.id,
  PRODUCT_CATEGORY_NAME: nameOfCategory(CATEGORIES.desks),
};

/** Returns the incidents, the newest first. There is one for each day up to yesterday. */
export function sampleIncidents(now: Date, orders: Order[]): Incident[] {
  const all = [
    ...onOrders(orders),
    ...onBid(orders),
    watchListing,
    ...onGoods(25),
    ...onServices(8),
  ];
  return all.map((facts, index) =>
    withHistory({
      ...facts,
      ...(index % 6 === 5 && ofSecondOfficer),
      VERSION: index < RECENT ? '3.0' : '2.0',
      INCIDENT_ID: String(LAST_ID - index),
      CREATED_AT: daysAfter(now, -index - 1).toISOString(),
    }),
  );
}
