import type { Amount } from './order';

/** Sums are computed in paise, so that no fraction is lost. */
const paiseOf = (amount: Amount) => Math.round(Number(amount.value) * 100);
const amountOf = (paise: number): Amount => ({ value: (paise / 100).toFixed(2), currency: 'INR' });

export const rupees = (value: number): Amount => amountOf(Math.round(value * 100));

export const times = (price: Amount, quantity: number): Amount =>
  amountOf(paiseOf(price) * quantity);

export const sum = (amounts: Amount[]): Amount =>
  amountOf(amounts.reduce((total, amount) => total + paiseOf(amount), 0));

export const percentOf = (amount: Amount, percent: number): Amount =>
  amountOf(Math.round((paiseOf(amount) * percent) / 100));
