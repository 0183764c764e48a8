import { datePreferences } from '#core/dates/datePreferences';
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

/** The fields of the touch screens read dates by percent codes. */
vq.datePreferences = {
  ...datePreferences,
  getParsedDateFormat: () =>
    datePreferences.getDateFormat().replace(/[a-z]/gi, (code) => percentCodes[code] ?? code),
};
