import { dayIn } from '../../core/indiaTime';
import { perServer } from '../../core/state';
import { addDays } from '../orders/records/days';

export interface Payment {
  NO: string;
  BUYER: string;
  AMT: number;
  DUE: string;
  STATE: string;
  /** The entries of the menu that the payment allows. */
  MENUS_AVAILABLE?: Record<string, string>;
}

const buyers = ['District Hospital', 'Railway Stores', 'City Library', 'Water Board', 'Museum'];

const numberOfDue = 100;
const numberOfDone = 25;

/** The payments are due within two months before and after today. */
const daysAround = 60;

const written = (day: string) => day.split('-').reverse().join('/');

function makeDue(number: number, today: string): Payment {
  const isOnHold = number % 5 === 0;
  // The factor spreads the days, so that neighbours are far apart.
  const days = ((number * 37) % (2 * daysAround)) - daysAround;
  return {
    NO: `P-${String(number).padStart(3, '0')}`,
    BUYER: buyers[number % buyers.length] as string,
    AMT: number * 100,
    DUE: written(addDays(today, days)),
    STATE: isOnHold ? 'On hold' : 'Open',
    MENUS_AVAILABLE: { SEND_REMINDER: 'Y', ...(!isOnHold && { MARK_AS_PAID: 'Y' }) },
  };
}

const makeDone = (number: number, today: string): Payment => ({
  NO: `R-${String(number).padStart(3, '0')}`,
  BUYER: buyers[number % buyers.length] as string,
  AMT: number * 250,
  DUE: written(addDays(today, -daysAround - number)),
  STATE: 'Paid',
});

const numbersTo = (last: number) => Array.from({ length: last }, (_, index) => index + 1);

/** The open and the completed payments of the buyers, the latest first. */
export const paymentsOf = perServer(({ now }) => {
  const today = dayIn(now());
  return {
    due: numbersTo(numberOfDue).map((number) => makeDue(number, today)),
    done: numbersTo(numberOfDone).map((number) => makeDone(number, today)),
  };
});
