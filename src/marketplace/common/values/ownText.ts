import { VRB } from '#core/texts/resourceBundle';

/** Returns a text of the app's own in the user's language. Without a translation it stays as it is. */
export const ownText = (text: string): string => VRB.getBundleValue('fulfilment', text) || text;
