import { LOGGER } from '#core/log/logger';
import { cellsOfColumn } from '#kit/widgets/wrapper/targets';
import { isTicked } from '../lists/shared/tickedRows';
import type { ListParts, listFamily } from './listFamilies';

/** If a list is too narrow for a table, it shows each record as a card. */
type SelectableList = ListParts & { renderer?: { compactView?: boolean; viewType?: string } };

interface Selection {
  view: SelectableList;
  family: ReturnType<typeof listFamily>;
  rows: JQuery;
  firstColumn: string;
  /** The number of rows that the caller has named. */
  wanted: number;
}

export function selectRows({ view, family, rows, firstColumn, wanted }: Selection): void {
  const type = view.settings?.selectionType;
  if (!type) {
    LOGGER.info('Selection type is null for this View - No Rows can be selected.');
    return;
  }
  const { compactView, viewType = '' } = view.renderer ?? {};
  const hasColumns = !compactView || ['LIST', 'PAGING'].includes(viewType);
  const cells = hasColumns ? cellsOfColumn(firstColumn) : '.vq-listview-val';
  const isSingle = type === 'ROW_SINGLE';
  for (const row of isSingle ? rows.slice(0, 1) : rows) {
    if (isTicked(row)) continue;
    family.tapRow(view, row, [...row.querySelectorAll(cells)]);
  }
  if (isSingle && wanted > 1) {
    LOGGER.info(`Selection type is ${type} Only one row can be selected for this view.`);
  }
}
