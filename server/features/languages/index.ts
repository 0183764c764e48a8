import type { Feature } from '../../core/feature';
import hindi from './hindi.json';

/** Has the head, the menu, the orders and their acceptance in the other language that the app's head offers. */
export const languages: Feature = { translations: { hi_IN: hindi } };
