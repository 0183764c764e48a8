import type { EntryPlace } from '#kit/document/entries';
import { frameParts } from '#kit/widgets/frame/frameParts';
import { rowsOf } from './rowTaps';

/** The details of a row stand in one of their own. */
const rows = `:is(${rowsOf}, .ws-list-row, .vq-hidden-row)`;

/** Describes what the user enters into the rows of a list. The boxes that only select a row don't count. */
export const entriesIn = (list: HTMLElement): EntryPlace => ({
  area: list,
  fields: `${rows} :is(input, select, textarea):not(.vq-rowselection *)`,
  buttons: `${frameParts.footer} [system_btn_ind], ${rows} button:not(.vq-paging_action-column)`,
});
