import { QUICK_SUPPLIES } from '../incidents/records/catalogue';
import type { PRODUCTS } from '../orders/records/offers';
import { SELLER } from '../orders/records/parties';

export type Goods = keyof typeof PRODUCTS;

/** How a supplier delivers: in time, with some delay, or far too late. */
export type Punctuality = 'SO' | 'SP' | 'SU';

export interface Supplier {
  id: string;
  name: string;
  city: string;
  phone: string;
  /** Added to the usual price, in per cent. */
  surcharge: number;
  /** The ratings of the last year and of this one. */
  ratings: [Punctuality, Punctuality];
  /** The sales that the supplier plans for this year, in lakhs of rupees. */
  target: number;
  sells: Goods[];
}

export const SUPPLIERS: Supplier[] = [
  {
    id: SELLER.orgId,
    name: SELLER.name,
    city: 'Pune',
    phone: '020 5550 0101',
    surcharge: 0,
    ratings: ['SP', 'SO'],
    target: 24,
    sells: ['officeChair', 'ledLamp', 'laserPrinter', 'ceilingFan', 'waterPurifier', 'copierPaper'],
  },
  {
    id: QUICK_SUPPLIES.orgId,
    name: QUICK_SUPPLIES.name,
    city: 'Surat',
    phone: '0261 555 0102',
    surcharge: 10,
    ratings: ['SP', 'SU'],
    target: 9,
    sells: ['copierPaper', 'officeChair', 'fireExtinguisher', 'extensionBoard'],
  },
  {
    id: 'ORG-3',
    name: 'Deccan Furniture',
    city: 'Nagpur',
    phone: '0712 555 0103',
    surcharge: 4,
    ratings: ['SO', 'SO'],
    target: 15,
    sells: ['steelCupboard', 'whiteboard', 'officeChair'],
  },
  {
    id: 'ORG-4',
    name: 'Bright Electricals',
    city: 'Jaipur',
    phone: '0141 555 0104',
    surcharge: -3,
    ratings: ['SO', 'SP'],
    target: 12,
    sells: ['ceilingFan', 'extensionBoard', 'ledLamp', 'waterPurifier'],
  },
  {
    id: 'ORG-5',
    name: 'Coromandel Office',
    city: 'Chennai',
    phone: '044 5550 0105',
    surcharge: 2,
    ratings: ['SP', 'SP'],
    target: 31,
    sells: ['desktopComputer', 'laserPrinter', 'copierPaper', 'whiteboard', 'extensionBoard'],
  },
  {
    id: 'ORG-6',
    name: 'Himal Woollens',
    city: 'Shimla',
    phone: '0177 555 0106',
    surcharge: 6,
    ratings: ['SU', 'SO'],
    target: 5,
    sells: ['woollenBlanket', 'fireExtinguisher', 'steelCupboard'],
  },
];
