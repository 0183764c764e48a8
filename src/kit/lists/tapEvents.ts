import { VWEC } from '#core/registries/widgetEvents';
import type { WidgetOwner } from '#workspace/contract/widgetApp';

/** What the user has tapped in a list. */
export interface RowTap {
  columnId: string;
  value: unknown;
  rowIndex: number | string;
  record: unknown;
}

/** Raises the event of the cell first, then that of its row. */
export function raiseTap(
  owner: WidgetOwner,
  isDouble: boolean,
  { columnId, value, rowIndex, record }: RowTap,
): void {
  owner.raiseEvent(isDouble ? VWEC.CELL_DBLCLICK : VWEC.CELL_CLICK, columnId, value, record);
  owner.raiseEvent(isDouble ? VWEC.ROW_DBLCLICK : VWEC.ROW_CLICK, rowIndex, record);
}
