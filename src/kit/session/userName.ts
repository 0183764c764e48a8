import { htmlDecode } from '#core/values/texts';
import { preferences } from '#metadata/preferences/preferences';

/** Returns the name of the signed-in user for the heads, as plain text. */
export const userName = (): string => htmlDecode(preferences.getLoggedInUserName());
