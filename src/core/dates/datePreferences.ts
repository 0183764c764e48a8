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
const separator = (given = '') => separators.get(given) ?? given;

type DatePart = (typeof dateTable)[number];

/** Writes a date format of the server in another notation. */
export function datePattern(
  given: DateFormat | undefined,
  write: (part: DatePart) => string | undefined,
): string {
  const format = isEmpty(given) ? initialFormat : given;
  const part = (token = '') => {
    const found = dateTable.find(({ server }) => server.includes(token));
    return (found && write(found)) ?? '';
  };
  return [
    part(format.datePositionOne),
    separator(format.dateSeparatorOne),
    part(format.datePositionTwo),
    separator(format.dateSeparatorTwo),
    part(format.datePositionThree),
  ].join('');
}

/** Holds the user's date pattern, in single-letter codes and in the tokens of the date library. */
export const datePreferences = {
  getDateFormat: () => datePattern(needs.preferences.getDateFormatJson(), ({ code }) => code),
  getParsedDateFormat: (dateJSON?: DateFormat) =>
    datePattern(dateJSON ?? needs.preferences.getDateFormatJson(), ({ library }) => library),
};

vq.datePreferences = datePreferences;
