/*
 * Builds the market's list of offers from the suppliers and the products of the orders feature.
 * Each pair of a supplier and one of its goods becomes an offer with the supplier's own price, and
 * inTurns decides the order. The numbers are given last, from that order, and the finished list is
 * held through perServer, so that readers get it by calling marketOffers with their context.
 */
import { perServer } from '../../core/state';
import { type Offer, PRODUCTS } from '../orders/records/offers';
import { type Goods, SUPPLIERS, type Supplier } from './suppliers';

/** An offer of the market, as the screens of the catalogue show it. */
export interface MarketOffer {
  /**
   * Given by position, so adding a supplier or changing what one sells shifts the numbers that
   * follow.
   */
  OFFER_ID: string;
  TITLE: string;
  PRICE: number;
  ABOUT: string;
  SUPPLIER_ID: string;
  SUPPLIER: string;
  CITY: string;
  /**
   * Chooses the drawing, and so the picture doesn't depend on TITLE.
   */
  GOODS: Goods;
}

const facts: Record<Goods, string> = {
  officeChair: 'Height and back can be set. The seat carries 120 kg.',
  ledLamp: '9 watts, warm white, for the usual socket.',
  extensionBoard: 'Four sockets with one switch, on a cable of 3 m.',
  laserPrinter: 'Prints 30 pages a minute, on both sides.',
  steelCupboard: 'Four shelves behind two doors, with a lock.',
  ceilingFan: 'Three blades, 1200 mm wide, with five speeds.',
  desktopComputer: 'With a 24-inch screen, keyboard and mouse.',
  waterPurifier: 'Holds 8 litres, and says when its filter is spent.',
  copierPaper: 'A4, 75 g, in reams of 500 sheets.',
  whiteboard: '120 by 90 cm, with a tray for the pens.',
  fireExtinguisher: 'Dry powder, 4 kg, with a hook for the wall.',
  woollenBlanket: 'Pure wool, 150 by 220 cm, washable.',
};

/**
 * The surcharge is in per cent and may be negative: at -3, a usual price of 1000 becomes 970. The
 * result is rounded to whole rupees.
 */
const offerOf = ({ id, name, city, surcharge }: Supplier, goods: Goods) => {
  const { title, price }: Offer = PRODUCTS[goods];
  return {
    TITLE: title,
    PRICE: Math.round(price * (1 + surcharge / 100)),
    ABOUT: facts[goods],
    SUPPLIER_ID: id,
    SUPPLIER: name,
    CITY: city,
    GOODS: goods,
  };
};

/** Returns the offers of the suppliers in turn, so that each page shows some of every supplier. */
function inTurns(): Omit<MarketOffer, 'OFFER_ID'>[] {
  // The longest list sets the number of rounds, which is 6 here.
  const rounds = Math.max(...SUPPLIERS.map(({ sells }) => sells.length));
  return Array.from({ length: rounds }, (_, round) =>
    SUPPLIERS.flatMap((supplier) => {
      // A supplier whose list is shorter than the round yields undefined and is passed over. ORG-3
      // sells three goods, so it has MO-103, MO-109 and MO-115 and is absent from the fourth round
      // on.
      const goods = supplier.sells[round];
      return goods ? [offerOf(supplier, goods)] : [];
    }),
  ).flat();
}

/** The sellers can change their prices. */
export const marketOffers = perServer((): MarketOffer[] =>
  inTurns().map((offer, index) => ({ OFFER_ID: `MO-${101 + index}`, ...offer })),
);
