import { bundleMarkup } from '#core/texts/bundleText';

/** Returns a text of the app's own in the user's language. Without a translation it stays as it is. */
export const ownText = (text: string): string => bundleMarkup('fulfilment', text) || text;
