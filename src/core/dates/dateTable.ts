/**
 * The parts of a date in the three notations that meet here: single-letter codes, the tokens of the
 * date library, and the tokens in which the server writes its date formats.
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
];
