/*
 * Checks the rules of grid cells with tables of cases: how a value is read from a cell's parts and
 * written back, which typed characters and finished texts a number cell takes, and how an entered
 * day or time is merged with a stored moment. Each table feeds one test body, so a further case is
 * one more row. Plain objects take the place of elements.
 */
import { expect, it } from 'vitest';
import { readParts, writeParts } from './cellValue';
import { enteredMoment, momentText, readMoment } from './moments';
import { isNumberText, takesTyped } from './numberText';

it.each([
  ['input', { value: '6' }, '6'],
  ['checkbox', { checked: false, value: 'on' }, false],
  ['label', { textContent: 'Car 1' }, 'Car 1'],
  ['dropdown', { value: 'LATE' }, 'LATE'],
  ['dropdown', { value: '-1' }, ''],
  ['datetime', { value: '01/02/2026 08:00:00' }, '01/02/2026 08:00:00'],
  ['', { value: '6' }, ''],
])(
  'a cell of the type "%s" with %o reads as %j, also after it was written',
  (type, parts, value) => {
    expect(readParts(type, parts)).toBe(value);
    // The value is written into an empty object, so the second reading finds nothing but what
    // `writeParts` put there.
    const other = {};
    writeParts(type, other, value);
    expect(readParts(type, other)).toBe(value);
  },
);

it.each([
  ['INT', '', '7', true],
  ['INT', '', 'a', false],
  ['INT', '', '-', false],
  ['INT', '', '.', false],
  ['FLOAT', '1', '.', true],
  ['FLOAT', '1.', '.', false],
  ['FLOAT', '', '..', false],
  ['FLOAT', '', ',', false],
  ['', '', 'K', true],
])('a cell with the vtype "%s" and the text "%s" takes "%s": %s', (vtype, around, typed, takes) => {
  expect(takesTyped(vtype, around, typed)).toBe(takes);
});

it.each([
  ['FLOAT', '', true],
  ['FLOAT', '1.5', true],
  ['FLOAT', '1.', true],
  ['FLOAT', '-3', false],
  ['FLOAT', '-4', true],
  ['FLOAT', '.', false],
  ['FLOAT', '1 5', false],
  ['FLOAT', 'six', false],
  ['INT', '15', true],
  ['INT', '1.5', false],
])(
  'where the server has stored "-4", a cell with the vtype "%s" can be saved with "%s": %s',
  (vtype, text, isNumber) => {
    // The stored text is the same in each case. It lets "-4" through although "-3" is refused, so
    // an old negative value doesn't block a save.
    expect(isNumberText(vtype, text, '-4')).toBe(isNumber);
  },
);

const stored = '23/02/2026 08:00:00';

it.each([
  ['a time keeps the stored day', { time: '10:30' }, '23/02/2026 10:30:00'],
  ['a day keeps the stored time', { day: '24/02/2026' }, '24/02/2026 08:00:00'],
  ['a day may be typed without zeros', { day: '1/3/2026', time: '07:05' }, '01/03/2026 07:05:00'],
  ['a day that the calendar lacks is refused', { day: '30/02/2026' }, undefined],
  ['a moment after the last one is refused', { day: '31/03/2026', time: '12:01' }, undefined],
  ['the last moment is taken', { day: '31/03/2026', time: '12:00' }, '31/03/2026 12:00:00'],
  ['the first day brings its own time', { day: '22/02/2026' }, '22/02/2026 09:00:00'],
  ['a day before the first one is refused', { day: '21/02/2026' }, undefined],
])('%s', (_, entered, expected) => {
  // Both ends belong to the range: 12:00 on the last day passes and 12:01 doesn't. On the first
  // day the stored 08:00 would fall before 09:00, so the result takes the time of `earliest`.
  const bounds = {
    earliest: readMoment('22/02/2026 09:00:00'),
    latest: readMoment('31/03/2026 12:00:00'),
  };
  const moment = enteredMoment(readMoment(stored) as Date, entered, bounds);
  expect(moment && momentText(moment)).toBe(expected);
});
