/*
 * Compares both the data and the drawn rows of a list with the expected records, so that a time
 * counts only if the right rows appeared.
 */
import type { List } from './contender';
import type { Parcel } from './records';

const numberOf = (row: Element) => row.textContent?.match(/N-\d{5}/)?.[0];

function isOnScreen(row: Element): boolean {
  const { top, bottom } = row.getBoundingClientRect();
  return bottom > 0 && top < innerHeight;
}

/** Throws unless the list holds just these records, draws them in order, and shows the one named. */
export function checkList(list: List, expected: Parcel[], shown: 'first' | 'last'): void {
  const numbers = expected.map(({ NO }) => NO);
  const held = list.numbers();
  if (held.join() !== numbers.join()) {
    throw new Error(`The list holds ${held.length} records from ${held[0]} to ${held.at(-1)}.`);
  }
  const rows = list.rows();
  const drawn = rows.map(numberOf).join();
  // The drawn rows may be a part of the records, but without gaps: 2,3 is found within 1,2,3,4,
  // while 2,4 is not.
  if (!numbers.join().includes(drawn)) throw new Error(`The list draws ${drawn}.`);
  const wanted = numbers.at(shown === 'first' ? 0 : -1);
  if (!rows.some((row) => numberOf(row) === wanted && isOnScreen(row))) {
    throw new Error(`${wanted} is not on the screen.`);
  }
}
