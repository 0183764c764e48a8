import { onTestFinished, vi } from 'vitest';
import type { AmountFormat, DateFormat } from '#core/needs';
import { preferences } from '#metadata/preferences/preferences';

/** Sets the amount format of the running test's user. */
export function preferAmounts(format: AmountFormat, pattern = '#,###.##'): void {
  const asked = [
    vi.spyOn(preferences, 'getAmountFormatJson').mockReturnValue(format),
    vi.spyOn(preferences, 'getAmountFormat').mockReturnValue(pattern),
  ];
  onTestFinished(() => {
    for (const one of asked) one.mockRestore();
  });
}

/** Sets the date format. The three parts are given in their order, such as "MM", "dd" and "yyyy". */
export function preferDates(...parts: [string, string, string]): void {
  const [datePositionOne, datePositionTwo, datePositionThree] = parts;
  const format: DateFormat = {
    datePositionOne,
    dateSeparatorOne: '/',
    datePositionTwo,
    dateSeparatorTwo: '/',
    datePositionThree,
  };
  const asked = vi.spyOn(preferences, 'getDateFormatJson').mockReturnValue(format);
  onTestFinished(() => asked.mockRestore());
}
