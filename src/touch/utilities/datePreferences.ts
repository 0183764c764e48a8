import { datePattern, datePreferences } from '#core/dates/datePreferences';
import { needs } from '#core/needs';
import { vq } from '#core/root';

/** The dates of the touch screens are written in percent codes. */
vq.datePreferences = {
  ...datePreferences,
  getParsedDateFormat: () => datePattern(needs.preferences.getDateFormatJson(), 'percent'),
};
