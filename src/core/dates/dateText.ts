import dayjs from 'dayjs';
import customParseFormat from 'dayjs/plugin/customParseFormat';
import { dateTable } from './dateTable';

dayjs.extend(customParseFormat);

const tokens = (codes: string): string =>
  codes.replace(
    /[a-z]/gi,
    (letter) => dateTable.find(({ code }) => code === letter)?.library ?? `[${letter}]`,
  );

/** Writes a date by a pattern in single-letter codes, such as "d/m/Y H:i:s". */
export const formatDate = (date: Date, codes: string): string => dayjs(date).format(tokens(codes));

/** Accepts only a text that matches the pattern exactly and is an existing date. */
export function readDate(text: string, codes: string): Date | undefined {
  // The library would also return nothing, but only after an exception.
  if (!text) return undefined;
  const date = dayjs(text, tokens(codes), true);
  return date.isValid() ? date.toDate() : undefined;
}
