interface DatePart {
  code: string;
  library: string;
  percent?: string;
  server: string[];
}

/**
 * Holds the parts of a date in the notations that meet here: single-letter codes, the tokens of the
 * date library, the percent codes of the touch screens, and the tokens in which the server writes its
 * date formats. The server's formats have no time of day.
 */
export const dateTable: DatePart[] = [
  { code: 'd', library: 'DD', percent: '%d', server: ['dd', 'DD'] },
  { code: 'j', library: 'D', percent: '%-d', server: ['d', 'D'] },
  { code: 'n', library: 'M', percent: '%-m', server: ['M'] },
  { code: 'm', library: 'MM', percent: '%m', server: ['MM'] },
  { code: 'M', library: 'MMM', percent: '%b', server: ['MMM'] },
  { code: 'F', library: 'MMMM', percent: '%B', server: ['MMMM'] },
  { code: 'y', library: 'YY', percent: '%g', server: ['y', 'yy', 'yyy', 'Y', 'YY', 'YYY'] },
  { code: 'Y', library: 'YYYY', percent: '%Y', server: ['yyyy', 'YYYY'] },
  { code: 'H', library: 'HH', server: [] },
  { code: 'h', library: 'hh', server: [] },
  { code: 'i', library: 'mm', server: [] },
  { code: 's', library: 'ss', server: [] },
  { code: 'a', library: 'a', server: [] },
  { code: 'A', library: 'A', server: [] },
];
