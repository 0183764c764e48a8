/*
 * Checks which columns fold away on small screens, and where the control that opens a row is then
 * visible.
 */
import { expect, it } from 'vitest';
import { foldingClasses, toggleClass } from './foldedColumns';

const columns = (count: number) => Array.from({ length: count }, () => ({ isHidden: false }));

// At least one column stays: 0 is raised to 1. The second column then has index 1, not 0, so it
// skips the step that hides it on a phone alone.
it.each([
  [6, undefined, ['', '', 'hidden-xs', ...Array(3).fill('hidden-xs hidden-sm')]],
  [6, 4, ['', '', '', '', 'hidden-xs', 'hidden-xs hidden-sm']],
  [2, 0, ['', 'hidden-xs hidden-sm']],
  [1, 4, ['']],
])('of %i columns, %s stay on a phone', (count, kept, classes) => {
  expect(foldingClasses(columns(count), kept)).toEqual(classes);
});

it('a hidden column takes no room, and opens the rows on every screen', () => {
  const classes = foldingClasses([{ isHidden: true }, ...columns(3)]);
  expect(classes).toEqual(['hidden', '', '', 'hidden-xs']);
  expect(toggleClass(classes)).toBe('');
  expect(toggleClass(classes.slice(1))).toBe('visible-xs');
  expect(toggleClass(foldingClasses(columns(4)))).toBe('visible-xs visible-sm');
  expect(toggleClass(foldingClasses(columns(2)))).toBe('hidden');
});
