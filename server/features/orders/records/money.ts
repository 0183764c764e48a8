import type { Amount } from './order';

/** Sums are computed in paise, so that no fraction is lost. */
const paiseOf = (amount: Amount) => Math.round(Number(amount.value) * 100);
const amountOf = (paise: number): Amount => ({ value: (paise / 100).toFixed(2), currency: 'INR' });

const format = new Intl.NumberFormat('en-IN', {
  minimumFractionDigits: 2,
  maximumFractionDigits: 2,
});

/** Writes an amount as all screens show it. The space does not break, so an amount stays on its line. */
export const inRupees = (amount: number | string): string =>
  `₹\u00a0${format.format(Number(amount))}`;

export const rupees = (value: number): Amount => amountOf(Math.round(value * 100));

export const times = (price: Amount, quantity: number): Amount =>
  amountOf(paiseOf(price) * quantity);

export const sum = (amounts: Amount[]): Amount =>
  amountOf(amounts.reduce((total, amount) => total + paiseOf(amount), 0));

export const percentOf = (amount: Amount, percent: number): Amount =>
  amountOf(Math.round((paiseOf(amount) * percent) / 100));
