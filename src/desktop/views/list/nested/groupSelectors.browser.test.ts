/*
 * Drives the selectors in a browser with a stub in place of the grid. The stub hands
 * getGrpSelectorComp and changeGrouping back to the selectors, so typing and leaving the input
 * runs through change() and ends at the mocked groupBy.
 */
import '../../../toolkit/toolkit';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import type { DropDown } from '../../../toolkit/fields/dropDown';
import type { AdvancedGroupingGrid } from './advancedGroupingGrid';
import { GroupSelectors } from './groupSelectors';

let selectors: GroupSelectors;

afterEach(() => selectors.destroy());

test('a selector that the user empties has its column again, and the list stays as it is', async () => {
  const groupBy = vi.fn();
  const grid = {
    own: () => {},
    findOwner: () => ({ headerElement: document.body }),
    isGroupModifiable: 'Y',
    groupingColumns: ['CITY'],
    grouping: ['CITY'],
    groupableColumns: [{ COLUMN_ID: 'CITY' }, { COLUMN_ID: 'NO' }],
    titleOf: (id: string) => id,
    getGrpSelectorComp: () => selectors.create(),
    changeGrouping: (selector: DropDown) => selectors.change(selector),
    validateSelection: () => true,
    groupBy,
  };
  selectors = new GroupSelectors(grid as unknown as AdvancedGroupingGrid);
  selectors.attach();
  const [selector] = selectors.selectors as [DropDown];
  await userEvent.clear(selector.input);
  selector.input.blur();
  // The empty value differs from CITY, so change() sets CITY back and returns before groupBy.
  expect([selector.getValue(), groupBy.mock.calls]).toEqual(['CITY', []]);
  await userEvent.fill(selector.input, 'NO');
  selector.input.blur();
  // The stub's grouping stays CITY, so a second "change" with NO would call groupBy again.
  expect(groupBy).toHaveBeenCalledExactlyOnceWith(['NO']);
});
