/*
 * Turns four tile descriptions into pairs of lists: one counts records by status, the other
 * returns the records behind a count. Both lists of a pair call the same `details` function with
 * the context of the request, so they work from the same source. Records carry their status as
 * untranslated text, and it is translated only for output and for matching the status that the app
 * sends back. A status therefore has to be spelled the same in `statuses` and in the records.
 */
import { plainColumn, plainList } from '../../builders/plainList';
import { templateFile } from '../../builders/screenTemplates';
import type { Context } from '../../core/marketplace';
import { detailOf, hasRole } from '../../core/sessions/roles';
import { inUserLanguage } from '../../core/startUp/texts';
import { INCIDENT_STATUSES } from '../incidents/incident';
import { incidentsFor } from '../incidents/state';
import { PRODUCTS } from '../orders/records/offers';
import type { Order } from '../orders/records/order';
import { SELLER } from '../orders/records/parties';
import { STAGE_NAMES } from '../orders/records/stages';
import { ordersFor } from '../orders/state';
import { PAYMENT_STATES, paymentState } from './orderFigures';

interface StatusTile {
  id: string;
  /**
   * The id of the second list, which returns the records of one status.
   */
  detailId: string;
  /** The possible statuses. The tile lists those that occur, in this order. */
  statuses: string[];
  detailColumns: object[];
  /**
   * Runs anew for each request to either list. A record whose STATUS is undefined or not among
   * `statuses` is left out of the counts.
   */
  details(context: Context): { STATUS?: string }[];
}

/**
 * The ids of these columns match the keys of the records that the counting list returns.
 */
const countColumns = [
  plainColumn('STATUS', 'TILE_STATUS'),
  plainColumn('COUNT', 'TILE_COUNT', 'int', { FLD_COL_TEMPLATE: templateFile('seller_hyperLink') }),
];

/** Builds a tile that counts records by their status, and the list of the counted records. */
const withDetails = ({ id, detailId, statuses, detailColumns, details }: StatusTile) => [
  plainList(id, countColumns, (_, context) => {
    // Fetched once, so that all counts of one answer come from the same records.
    const all = details(context);
    // Going through `statuses` rather than the records fixes the order and yields one row per
    // status. Those without records are dropped afterwards.
    return statuses
      .map((status) => ({
        STATUS: inUserLanguage(status, context),
        COUNT: all.filter(({ STATUS }) => STATUS === status).length,
      }))
      .filter(({ COUNT }) => COUNT > 0);
  }),
  plainList(detailId, detailColumns, ({ STATUS = '' }, context) =>
    // The app asks for the status as its user reads it.
    details(context).filter((one) => inUserLanguage(one.STATUS ?? '', context) === STATUS),
  ),
];

const orderColumns = [
  plainColumn('ORDER_NUMBER'),
  plainColumn('BUYER', 'TILE_BUYER'),
  plainColumn('ORDER_TOTAL', 'ORDER_TOTAL', 'float'),
];

/**
 * The first call fixes how a status is read from an order, and the function it returns runs per
 * request. This lets the order and payment tiles share their columns and records.
 */
const ordersBy = (statusOf: (order: Order) => string | undefined) => (context: Context) =>
  ordersFor(context).map((order) => ({
    STATUS: statusOf(order),
    ORDER_NUMBER: order.contract_number,
    BUYER: order.buyer.departmentName,
    ORDER_TOTAL: order.total.value,
  }));

/**
 * The positions matter, since the offers below pick their state by index.
 */
const offerStates = ['Published', 'Waiting for approval', 'Paused'];

/**
 * The first seven products are published, the next three wait for approval and the rest are
 * paused. Index 7, for example, fails the first test but is below 10, so it gets state 1. The list
 * is built once, when the module loads.
 */
const offers = Object.values(PRODUCTS).map(({ title, price }, index) => ({
  STATUS: offerStates[index < 7 ? 0 : index < 10 ? 1 : 2],
  OFFER: title,
  PRICE: price.toFixed(2),
}));

/** The other sellers have published two offers. */
function offersOf({ user }: Context) {
  // Without the role there are no offers, so each count is zero and the tile has no rows.
  if (!hasRole(user, 'seller')) return [];
  // The first two offers have the indexes 0 and 1, so both are 'Published' and the tile of another
  // seller shows that one status.
  return detailOf(user, 'primaryOrgId') === SELLER.orgId ? offers : offers.slice(0, 2);
}

const tiles: StatusTile[] = [
  {
    id: 'ORDER_STATUS_APP',
    detailId: 'ORDER_DETAIL_STATUS_APP',
    statuses: Object.values(STAGE_NAMES),
    detailColumns: orderColumns,
    details: ordersBy(({ wfStage }) => STAGE_NAMES[wfStage]),
  },
  {
    id: 'PAYMENT_STATUS_APP',
    detailId: 'PAYMENT_STATUS_DETAIL_APP',
    statuses: PAYMENT_STATES,
    detailColumns: orderColumns,
    details: ordersBy(paymentState),
  },
  {
    id: 'INCIDENT_STATUS_APP',
    detailId: 'INCIDENT_DETAIL_STATUS_APP',
    statuses: Object.values(INCIDENT_STATUSES),
    detailColumns: [
      plainColumn('INCIDENT_ID', 'TILE_INCIDENT'),
      plainColumn('TITLE', 'TILE_TITLE'),
    ],
    // INCIDENT_STATUS is a key, while `statuses` holds the texts, so it is looked up before the
    // counting.
    details: (context) =>
      incidentsFor(context).map(({ INCIDENT_STATUS, INCIDENT_ID, TITLE }) => ({
        STATUS: INCIDENT_STATUSES[INCIDENT_STATUS],
        INCIDENT_ID,
        TITLE,
      })),
  },
  {
    id: 'CATALOG_STATUS_APP',
    detailId: 'CATALOG_DETAIL_APP',
    statuses: offerStates,
    detailColumns: [
      plainColumn('OFFER', 'TILE_OFFER'),
      plainColumn('PRICE', 'TILE_PRICE', 'float'),
    ],
    details: offersOf,
  },
];

/**
 * Each description yields two lists, which flatMap puts side by side: eight in all, each counting
 * list directly before its detail list.
 */
export const statusTiles = tiles.flatMap(withDetails);
