import type { Feature } from '../../core/feature';
import { invoicing } from './actions/invoicing';
import { logging } from './actions/logging';
import { reading } from './actions/reading';
import { units } from './actions/units';

/** Stores the logs of services, from the seller's entries to the invoices. */
export const services: Feature = {
  actions: { ...reading, ...logging, ...units, ...invoicing },
};
