import { isEmpty } from '#core/values/kinds';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';
import { columnStates } from './columns';
import { type HeaderEntry, headerEntries } from './headers';

/** A column as the templates of paging lists read it. */
export interface PagingColumn extends HeaderEntry {
  HEADER_VAL: string;
  FLD_GROUPED_IND?: unknown;
  FLD_POS_IN_GROUP?: unknown;
  FLD_SUMMARY_TYPE?: unknown;
  /** Shows the column in the details below its row, on screens where the table hides it. */
  EXPAND_CLASS: string;
}

/** Returns the classes that show a column on exactly those screens where the table hides it. */
function expandClass({ HIDDEN, FLD_PRIORITY }: HeaderEntry): string {
  if (HIDDEN) return 'visible';
  const rank = Number.parseInt(String(FLD_PRIORITY), 10) || 1;
  if (rank < 2) return 'hidden';
  return rank === 2 ? 'visible-xs' : 'visible-xs visible-sm';
}

export const pagingColumns = (view: ViewMetadata, columns: Column[]): PagingColumn[] =>
  headerEntries({ view, columns, states: columnStates(columns), additionalData: {} }).map(
    (entry, index) => {
      const { FLD_GROUPED_IND, FLD_POS_IN_GROUP, FLD_SUMMARY_TYPE } = columns[index] as Column;
      return {
        ...entry,
        FLD_COLUMN_ID: entry.COL_ID,
        HEADER_VAL: entry.LIST_DATA,
        SHOW_ICONS: true,
        FLD_GROUPED_IND,
        FLD_POS_IN_GROUP,
        FLD_SUMMARY_TYPE,
        EXPAND_CLASS: expandClass(entry),
      };
    },
  );

/**
 * A paging list does not save the column of the menus with a view, unless that column has a
 * position.
 */
export const isSavedWithView = ({ FLD_COLUMN_ID, FLD_POSITION }: Column): boolean =>
  FLD_COLUMN_ID !== 'CONTEXT' || !isEmpty(FLD_POSITION);

const expandClasses = (columns: PagingColumn[]): Set<string> =>
  new Set(columns.flatMap(({ EXPAND_CLASS }) => EXPAND_CLASS.split(' ')));

/** Rows can be opened on the screens where some column is hidden. */
export function expanderClass(columns: PagingColumn[]): string {
  const classes = expandClasses(columns);
  if (classes.has('visible')) return '';
  classes.delete('hidden');
  return classes.size > 0 ? [...classes].join(' ') : 'hidden';
}

/** Hides the text for missing details on the screens where a row has details. */
export function noDetailsClass(columns: PagingColumn[]): string {
  const classes = expandClasses(columns);
  if (classes.has('visible')) return 'hidden';
  if (classes.has('visible-sm')) return 'hidden-sm hidden-xs';
  return classes.has('visible-xs') ? 'hidden-xs' : '';
}
