import { controlAt } from '#kit/document/markup/controls';
import type { EntryPlace } from '#kit/leaving/entries';
import { barButtons } from '../../views/barButtons';
import { rowsOf } from './rowTaps';

/** The details of a row stand in one of their own. */
const rows = `:is(${rowsOf}, .ws-list-row, .vq-hidden-row)`;

/** Returns the number of the record that a row shows. Each kind of list has its own attribute for that. */
export const rowNumberOf = ({ dataset }: HTMLElement): string | undefined =>
  dataset.rowindex ?? dataset.gridRowindex ?? dataset.detailsOf ?? dataset.rowIndex;

/** Describes what the user enters into the rows of a list. The boxes that only select a row don't count. */
export const entriesIn = (list: HTMLElement): EntryPlace => ({
  area: list,
  fields: `${rows} :is(input, select, textarea):not(.vq-rowselection *)`,
  buttons: `${barButtons}, ${rows} button:not(.vq-paging_action-column)`,
  rowAt(element) {
    const row = controlAt(element, rows);
    return row ? rowNumberOf(row) : undefined;
  },
});
