import { datePattern, datePreferences } from '#core/dates/datePreferences';
import { needs } from '#core/needs';
import { vq } from '#core/root';

/** Holds the percent codes by the single-letter ones. */
const percentCodes: Record<string, string> = {
  d: '%d',
  j: '%-d',
  n: '%-m',
  m: '%m',
  M: '%b',
  F: '%B',
  y: '%g',
  Y: '%Y',
};

/** The touch screens' date patterns for reading dates are written in percent codes. */
vq.datePreferences = {
  ...datePreferences,
  getParsedDateFormat: () =>
    datePattern(needs.preferences.getDateFormatJson(), ({ code }) => percentCodes[code]),
};
