import type { EntryPlace } from '#kit/leaving/entries';
import { barButtons } from '../../views/barButtons';
import type { ListTable } from './listTable';
import { recordAt } from './rowEvents';

/**
 * Describes what the user enters into the rows of a list. The boxes that only select a row don't count. When further
 * records join those of the store, the rows are drawn again, and keep what was typed.
 */
export const entriesIn = (list: ListTable): EntryPlace => ({
  area: list.listTable,
  fields: 'tbody :is(input, select, textarea):not(.row-lead *)',
  buttons: `${barButtons}, tbody button:not(.row-toggle)`,
  follow: () => {
    const { store } = list;
    return () => list.store === store;
  },
  rowAt: (element) => recordAt(list, element),
});
