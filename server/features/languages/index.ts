import type { Feature } from '../../core/feature';
import hindi from './hindi.json';

/** Has the framework's own texts and the sellers' home page, orders, services and invoices in the other language that the app's head offers. */
export const languages: Feature = { translations: { hi_IN: hindi } };
