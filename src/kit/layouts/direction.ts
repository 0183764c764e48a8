import { stringToBoolean } from '#core/values/flags';
import { preferences } from '#metadata/preferences/preferences';

/** Returns whether the user's language is written from right to left. */
export const isRightToLeft = (): boolean => stringToBoolean(preferences.isLangDirectionRTL());
