/**
 * Lists the parts of a date in three notations: single-letter codes, the tokens of the date
 * library, and the tokens in the server's date formats. The server's formats have no time of day.
 */
export const dateTable = [
  { code: 'd', library: 'DD', server: ['dd', 'DD'] },
  { code: 'j', library: 'D', server: ['d', 'D'] },
  { code: 'n', library: 'M', server: ['M'] },
  { code: 'm', library: 'MM', server: ['MM'] },
  { code: 'M', library: 'MMM', server: ['MMM'] },
  { code: 'F', library: 'MMMM', server: ['MMMM'] },
  { code: 'y', library: 'YY', server: ['y', 'yy', 'yyy', 'Y', 'YY', 'YYY'] },
  { code: 'Y', library: 'YYYY', server: ['yyyy', 'YYYY'] },
  { code: 'H', library: 'HH', server: [] },
  { code: 'h', library: 'hh', server: [] },
  { code: 'i', library: 'mm', server: [] },
  { code: 's', library: 'ss', server: [] },
  { code: 'a', library: 'a', server: [] },
  { code: 'A', library: 'A', server: [] },
];
