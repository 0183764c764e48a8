/*
 * Defines the six widgets of the catalogue page and the workspace that arranges them. Those with
 * changing content compute their records at each request: the offers come from marketOffers, the
 * orders from ordersFor, and asShown adds the price as text and the address of the picture. The
 * templates then name the fields of these records, so renaming a field here means renaming it
 * there, too. The tiles and the single offer heed the supplier in the request, and the other
 * widgets don't.
 */
import { plainColumn } from '../../builders/plainList';
import { button, column, type View, type WidgetParts, widget } from '../../builders/widgets';
import { layout, slot, workspace } from '../../builders/workspaces';
import type { Context } from '../../core/marketplace';
import type { Fields } from '../../core/transport/request';
import { inRupees } from '../orders/records/money';
import { ordersFor } from '../orders/state';
import { type MarketOffer, marketOffers } from './offers';
import { bannerOf, type PictureView, pictureOf } from './pictures';
import { newsItem, offerSlide, offerTile, oneOffer, orderRow } from './templates';

/** Builds a widget without tools, whose title is a text of the marketplace's bundle. */
const box = (id: string, viewType: string, records: WidgetParts['records'], view: View = {}) =>
  widget(id, viewType, {
    view: { VIEW_DISPLAY_NM: `LBL_${id}`, FLD_TOOLS_LIST: '', ...view },
    records,
  });

/**
 * Copies the offer before adding fields, so the shared list of the market stays as it is.
 */
const asShown = (offer: MarketOffer, { settings }: Context) => ({
  ...offer,
  PRICE_TEXT: inRupees(offer.PRICE, settings),
  PICTURE: pictureOf(offer.GOODS),
});

/** The link of a supplier adds its id to the address, and the address is part of all requests. */
const offersFor = ({ SUPPLIER_ID }: Fields, context: Context): MarketOffer[] =>
  marketOffers(context).filter((offer) => !SUPPLIER_ID || offer.SUPPLIER_ID === SUPPLIER_ID);

/**
 * The first part is a key of the drawings' views, and the second ends the description of the
 * picture.
 */
const views: [view: PictureView, name: string][] = [
  ['whole', 'the whole'],
  ['close', 'from near'],
  ['measured', 'with its measures'],
];

/**
 * Each view comes in three sizes: 88 for the thumbnail, the usual 480 for the page and 1200 for
 * the zoom. The description reads like "LED lamp, from near".
 */
const viewsOf = ({ GOODS, TITLE }: MarketOffer) =>
  views.map(([view, name]) => ({
    NAME: `${TITLE}, ${name}`,
    SMALL: pictureOf(GOODS, view, 88),
    PICTURE: pictureOf(GOODS, view),
    LARGE: pictureOf(GOODS, view, 1200),
  }));

const banner = box(
  'GOODS_BANNER_APP',
  'BANNERCMP',
  [
    { PICTURE: bannerOf('furniture'), TITLE: 'Furniture' },
    { PICTURE: bannerOf('power'), TITLE: 'Light and power' },
    { PICTURE: bannerOf('office'), TITLE: 'Office machines' },
    { PICTURE: bannerOf('safety'), TITLE: 'Safety and health' },
  ],
  { FLD_COLUMN_LIST: [column('PICTURE', 'image'), column('TITLE')] },
);

/**
 * The records of all pages go out in one answer, and the page size is just a setting of the view.
 * The 25 offers of the first list fill pages of 12, 12 and 1. The button's id is also the
 * COLUMN_ID of the tick box in offerTile.
 */
const tiles = box(
  'OFFER_TILES_APP',
  'TILE',
  (fields, context) => offersFor(fields, context).map((offer) => asShown(offer, context)),
  {
    FLD_RECORDS_PER_PAGE: '12',
    TEMPLATE_CONFIG: offerTile,
    FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [button('COMPARE')] },
  },
);

/** A pop-up requests one offer. Without a number the page shows the first. */
const offer = box(
  'OFFER_APP',
  'TEMPLATE',
  (fields, context) => {
    // Searches all offers, so a number is found even if the request also names another supplier.
    const found = marketOffers(context).find(({ OFFER_ID }) => OFFER_ID === fields.OFFER_ID);
    // Without a match the first offer of the supplier is shown, or the first of the market if no
    // supplier is named.
    const shown = found ?? offersFor(fields, context)[0];
    // An unknown supplier has no offers, and so the widget stays empty.
    if (!shown) return [];
    const LARGE_PICTURE = pictureOf(shown.GOODS, 'whole', 1200);
    return [{ ...asShown(shown, context), LARGE_PICTURE, VIEWS: viewsOf(shown) }];
  },
  { TEMPLATE_CONFIG: oneOffer },
);

/**
 * Takes the end of the list as the newest, which at first gives MO-125 down to MO-120. slice makes
 * a copy, and without it reverse would turn the shared list around.
 */
const newGoods = box(
  'NEW_GOODS_APP',
  'CAROUSEL',
  (_, context) =>
    marketOffers(context)
      .slice(-6)
      .reverse()
      .map((offer) => asShown(offer, context)),
  { TEMPLATE_CONFIG: offerSlide },
);

/**
 * The amount goes through inRupees so that it follows the user's settings like the prices.
 */
const news = box(
  'MARKET_NEWS_APP',
  'VERTICAL_SCROLLER_LIST',
  (_, { settings }) =>
    [
      ['Pickup on Saturdays', 'Parcels of up to 30 kg are now fetched on Saturdays, too.'],
      [
        'Lower fee for small orders',
        `From next month, orders below ${inRupees(5000, settings)} cost the seller nothing.`,
      ],
      ['Samples for buyers', 'A buyer can ask for one free sample of each offer.'],
    ].map(([TITLE, TEXT]) => ({ TITLE, TEXT })),
  { TEMPLATE_CONFIG: newsItem },
);

/**
 * The three orders confirmed last, newest first. The comparison is one of texts, so it relies on
 * confirmed_at sorting by time as text. toSorted leaves the order of the original list alone.
 */
const latestOrders = box(
  'LATEST_ORDERS_APP',
  'SINGLE_ROW_LIST',
  (_, context) =>
    ordersFor(context)
      .toSorted((one, other) => other.confirmed_at.localeCompare(one.confirmed_at))
      .slice(0, 3)
      .map((order) => ({
        ORDER_NUMBER: order.contract_number,
        ORDER_STAGE: order.stageCaption,
        ORDER_TOTAL: order.total.value,
      })),
  {
    TEMPLATE_CONFIG: orderRow,
    FLD_COLUMN_LIST: [
      plainColumn('ORDER_NUMBER'),
      plainColumn('ORDER_STAGE'),
      plainColumn('ORDER_TOTAL', 'ORDER_TOTAL', 'float'),
    ],
  },
);

/**
 * The workspace below has a slot for each of these, so a new widget has to be added in both
 * places.
 */
export const catalogueWidgets = [banner, tiles, offer, newGoods, news, latestOrders];

const atRight = { BLOCK_POSITION: 'RIGHT' };

export const catalogueWorkspace = workspace('CATALOGUE_WS', [
  layout(
    'CATALOGUE',
    [
      // A banner shows its title as it is, so this is no key.
      slot(banner, { WGT_TITLE: 'What the market offers' }),
      slot(tiles),
      slot(offer),
      slot(newGoods, atRight),
      slot(news, atRight),
      slot(latestOrders, atRight),
    ],
    { LAYOUT_LAYOUT: 'TWO-COLUMN', LAYOUT_PROPORTION: '70,30' },
  ),
]);
