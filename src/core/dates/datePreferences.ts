/*
 * Builds a date pattern by looking up each position in the table of notations and translating each
 * separator, then joining the five pieces. Both getters take this path and differ in the notation
 * they ask for. They read the preference anew at each call, so no pattern has to be refreshed
 * here.
 */
import { type DateFormat, needs } from '../needs';
import { vq } from '../root';
import { isEmpty } from '../values/kinds';
import { dateTable } from './dateTable';

declare global {
  interface VqRoot {
    datePreferences: typeof datePreferences;
  }
}

const initialFormat: DateFormat = {
  datePositionOne: 'dd',
  dateSeparatorOne: '/',
  datePositionTwo: 'MM',
  dateSeparatorTwo: '/',
  datePositionThree: 'yyyy',
};

const separators = new Map([
  ['N', ''],
  ['S', ' '],
]);
/**
 * Only 'N' and 'S' are translated. Any other separator, such as '/', stands for itself, and a
 * missing one becomes empty.
 */
const separator = (given = '') => separators.get(given) ?? given;

function pattern(given: DateFormat | undefined, notation: 'code' | 'library'): string {
  const format = isEmpty(given) ? initialFormat : given;
  // Case matters: 'MM' gives the code 'm', but 'mm' isn't in the table and gives an empty text.
  const part = (token = '') =>
    dateTable.find(({ server }) => server.includes(token))?.[notation] ?? '';
  return [
    part(format.datePositionOne),
    separator(format.dateSeparatorOne),
    part(format.datePositionTwo),
    separator(format.dateSeparatorTwo),
    part(format.datePositionThree),
  ].join('');
}

/**
 * Holds the user's date pattern, both in single-letter codes and in the tokens of the date library.
 */
export const datePreferences = {
  getDateFormat: () => pattern(needs.preferences.getDateFormatJson(), 'code'),
  getParsedDateFormat: (dateJSON?: DateFormat) =>
    pattern(dateJSON ?? needs.preferences.getDateFormatJson(), 'library'),
};

// If a binding has registered its own, that stays.
vq.datePreferences ??= datePreferences;
