import type { AccountGroup } from '../../builders/widgets';
import { dayIn } from '../../core/indiaTime';
import { perServer } from '../../core/state';
import { addDays } from '../orders/records/days';

/** One line of the ledger: an invoice, paid or not. */
export interface Entry {
  NUMBER: string;
  BUYER: string;
  CITY: string;
  STATE: string;
  ACC_GR_ID: string;
  ACC_GR_NAME: string;
  NET_AMT: number;
  TAX_AMT: number;
  TOTAL_AMT: number;
  DUE_DT: string;
  PAID: 'Y' | 'N';
  /** The day on which the buyer was last reminded. */
  REMINDED_DT: string;
}

const government = { ACC_GR_ID: 'GOVERNMENT', ACC_GR_NAME: 'Government' };
const trade = { ACC_GR_ID: 'TRADE', ACC_GR_NAME: 'Trade' };

export const accountGroups: AccountGroup[] = [
  { ACC_GR_ID: '-1', ACC_GR_NAME: 'All accounts' },
  government,
  trade,
];

const buyer = (BUYER: string, CITY: string, STATE: string, group: AccountGroup) => ({
  BUYER,
  CITY,
  STATE,
  ...group,
});

const buyers = [
  buyer('District Hospital', 'Nagpur', 'Maharashtra', government),
  buyer('Railway Stores', 'Pune', 'Maharashtra', government),
  buyer('Hill View School', 'Mysuru', 'Karnataka', trade),
  buyer('City Library', 'Nashik', 'Maharashtra', government),
  buyer('Harbour Office', 'Surat', 'Gujarat', government),
  buyer('Lotus Printers', 'Pune', 'Maharashtra', trade),
  buyer('Museum of Crafts', 'Ahmedabad', 'Gujarat', government),
  buyer('Green Leaf Hotels', 'Bengaluru', 'Karnataka', trade),
  buyer('Water Board', 'Surat', 'Gujarat', government),
  buyer('Sunrise Clinics', 'Nagpur', 'Maharashtra', trade),
  buyer('Coffee Growers', 'Mysuru', 'Karnataka', trade),
];

const numberOfEntries = 10_000;

/** Only the newest entries are still open. All older ones are paid. */
const numberOfInvoices = 300;

const entriesPerDay = 4;
const daysToPay = 30;
const taxRate = 0.18;

const written = (day: string) => day.split('-').reverse().join('/');

function makeEntry(position: number, today: string): Entry {
  const age = numberOfEntries - position;
  // A factor without a common divisor spreads the values, so that neighbours differ.
  const NET_AMT = 500 + ((position * 7919) % 2000) * 50;
  const TAX_AMT = Math.round(NET_AMT * taxRate);
  const isOpen = age < numberOfInvoices && position % 3 === 0;
  return {
    NUMBER: `INV-${String(position).padStart(5, '0')}`,
    ...(buyers[(position * 7) % buyers.length] as (typeof buyers)[number]),
    NET_AMT,
    TAX_AMT,
    TOTAL_AMT: NET_AMT + TAX_AMT,
    DUE_DT: written(addDays(today, daysToPay - Math.floor(age / entriesPerDay))),
    PAID: isOpen ? 'N' : 'Y',
    REMINDED_DT: '',
  };
}

/** All entries, the newest first. They are made at the first request. */
export const entriesOf = perServer(({ now }) => {
  const today = dayIn(now());
  return Array.from({ length: numberOfEntries }, (_, index) =>
    makeEntry(numberOfEntries - index, today),
  );
});

export const invoicesOf = (context: Parameters<typeof entriesOf>[0]): Entry[] =>
  entriesOf(context).slice(0, numberOfInvoices);

export const todayIn = (now: Date): string => written(dayIn(now));
