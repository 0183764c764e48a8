import { amountInUserFormat } from '../../../core/startUp/formats';
import { type Settings, standardSettings } from '../../../core/startUp/preferences';
import type { Amount } from './order';

/** Sums are computed in paise, so that no fraction is lost. */
const paiseOf = (amount: Amount) => Math.round(Number(amount.value) * 100);
const amountOf = (paise: number): Amount => ({ value: (paise / 100).toFixed(2), currency: 'INR' });

/**
 * Writes an amount as the user with these settings reads it, or as documents show it to all. The space does not break,
 * so an amount stays on its line.
 */
export const inRupees = (amount: number | string, settings: Settings = standardSettings): string =>
  `₹\u00a0${amountInUserFormat(Number(amount), settings)}`;

export const rupees = (value: number): Amount => amountOf(Math.round(value * 100));

export const times = (price: Amount, quantity: number): Amount =>
  amountOf(paiseOf(price) * quantity);

export const sum = (amounts: Amount[]): Amount =>
  amountOf(amounts.reduce((total, amount) => total + paiseOf(amount), 0));

export const percentOf = (amount: Amount, percent: number): Amount =>
  amountOf(Math.round((paiseOf(amount) * percent) / 100));
