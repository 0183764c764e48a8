import { datePreferences } from '#core/dates/datePreferences';
import { vq } from '#core/root';

/** The percent codes for the single-letter ones. */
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

/** On the touch screens, fields read dates by percent codes. */
vq.datePreferences = {
  ...datePreferences,
  getParsedDateFormat: () =>
    datePreferences.getDateFormat().replace(/[a-z]/gi, (code) => percentCodes[code] ?? code),
};
