import type { Amount } from './order';

/** Sums are made in paise, so that no fraction is lost. */
const paiseOf = (amount: Amount) => Math.round(Number(amount.value) * 100);
const amountOf = (paise: number): Amount => ({ value: (paise / 100).toFixed(2), currency: 'INR' });

export const rupees = (value: number): Amount => amountOf(Math.round(value * 100));

export const times = (price: Amount, quantity: number): Amount =>
  amountOf(paiseOf(price) * quantity);

export const sum = (amounts: Amount[]): Amount =>
  amountOf(amounts.reduce((total, amount) => total + paiseOf(amount), 0));

/** Returns what the marketplace charges the seller: 0.5 % of the order. */
export const transactionCharge = (total: Amount): string =>
  amountOf(Math.round(paiseOf(total) / 200)).value;
