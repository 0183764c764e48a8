import { bundleMarkup, bundleText } from '#core/texts/bundleText';

/** Returns a text of the app's own in the user's language, as plain text. Without a translation it stays as it is. */
export const ownText = (text: string): string => bundleText('fulfilment', text) || text;

/** Does the same for what shows markup. */
export const ownMarkup = (text: string): string => bundleMarkup('fulfilment', text) || text;
