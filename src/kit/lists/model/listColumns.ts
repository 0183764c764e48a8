import type { StoreRecord } from '#core/store/storeRecord';
import type { ColumnState } from '#workspace/contract/listView';
import type { Column } from '#workspace/widgets/viewRecords';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { cellValue, columnPriority } from '../cells';
import { arrangeStates, columnIn, columnStates, inOrder, listColumns } from '../columns';

/** Holds the columns of a list, as the user has arranged them. */
export class ListColumns {
  /** Holds the metadata of the columns, in the order on the screen. */
  ordered: Column[];
  /** A saved view keeps these. */
  states: ColumnState[];
  readonly firstStates: ColumnState[];

  constructor(md: WidgetMetadata, isSaved: (column: Column) => boolean = () => true) {
    this.ordered = listColumns(md);
    const saved = this.ordered.filter(isSaved);
    this.states = columnStates(saved);
    this.firstStates = columnStates(saved);
  }

  arrange(ids: string[]): void {
    this.ordered = inOrder(this.ordered, ids, ({ FLD_COLUMN_ID }) => FLD_COLUMN_ID);
    this.states = arrangeStates(this.states, ids, this.firstStates);
  }

  setHidden(id: string, isHidden: boolean): void {
    const state = this.states.find(({ _id }) => _id === id);
    if (state) state._hidden = isHidden ? 'Y' : 'N';
  }

  /** Returns the classes that hide a column on narrow screens. */
  priorityClasses(id: string): string[] {
    return columnPriority(columnIn(this.ordered, id)?.FLD_PRIORITY).split(' ').filter(Boolean);
  }

  /** Returns what a cell of this column shows of a value. */
  format(id: unknown, value: unknown, record: StoreRecord): unknown {
    const column = columnIn(this.ordered, id);
    return cellValue(column?.FLD_DATA_TYPE, value, column, record);
  }
}
