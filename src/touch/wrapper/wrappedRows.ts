import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { ListTable } from '../lists/view/listTable';
import type { ShownView } from '../widgets/multiView/multiView';

type Index = number | string;

/** The view of a widget offers those of these members that make sense for it. */
export interface WrappedView extends ShownView {
  md?: ViewMetadata;
  drawing?: Partial<ListTable>;
}

interface Cell {
  rowIndex: Index;
  columnIndex?: Index;
}

/** Names rows, columns or cells of a widget. */
export interface PartsRequest {
  /** "ROW", "COLUMN" or "CELL". */
  selector?: string;
  rowIndex?: Index[];
  columnIndex?: Index[];
  columnId?: string[];
  cells?: Cell[];
}

/** Finds rows, columns and cells of a list, be it a table or a list in groups. */
export class WrappedRows {
  private readonly isGroup: boolean;

  constructor(
    /** Is empty once the widget has ended. */
    private readonly frame: JQuery,
    private readonly view?: WrappedView,
  ) {
    this.isGroup = view?.md?.FLD_VIEW_TYPE === 'GROUP';
  }

  /** Returns one list of elements for each row, column or cell that is asked for. */
  find({ selector, rowIndex = [], columnIndex, columnId, cells = [] }: PartsRequest): Element[][] {
    switch (selector) {
      case 'ROW':
        return rowIndex.map((index) => this.rowsAt(index));
      case 'COLUMN':
        if (columnIndex?.length) return columnIndex.map((place) => this.columnAt(place));
        return (columnId ?? []).map((id) => this.columnOf(id));
      case 'CELL':
        return cells.map(({ rowIndex: index, columnIndex: place = '' }) =>
          this.rowsAt(index).flatMap((row) => this.cellAt(row, place) ?? []),
        );
      default:
        return [];
    }
  }

  /** Shows a column or hides it, with its title. Groups know their columns by their place alone. */
  showColumn(isShown: boolean, columnId = '', place: Index = ''): void {
    if (columnId === '' && place === '') return;
    const id = columnId || this.idAt(place);
    const title = this.headers.find((header) => header.querySelector(titleOf(id)));
    const cells = this.isGroup ? this.columnAt(place) : this.columnOf(id);
    for (const cell of [...(title ? [title] : []), ...cells]) {
      (cell as HTMLElement).style.display = isShown ? '' : 'none';
    }
  }

  private get headers(): Element[] {
    return this.frame.find('thead th').get();
  }

  private get rows(): Element[] {
    return this.frame.find(`${this.isGroup ? 'li' : 'tr'}[data-row-index]`).get();
  }

  private rowsAt(index: Index): Element[] {
    return this.rows.filter((row) => row.getAttribute('data-row-index') === String(index));
  }

  private idAt(place: Index): string {
    const header = this.view?.drawing?.visibleColsArray?.[toPlace(place)];
    return header?.querySelector('span')?.className.replace(/-thead$/, '') ?? '';
  }

  private columnAt(place: Index): Element[] {
    if (!this.isGroup) return this.columnOf(this.idAt(place));
    return this.rows.flatMap((row) => this.cellAt(row, place) ?? []);
  }

  private columnOf(id: string): Element[] {
    if (this.isGroup || id === '') return [];
    return this.frame.find(`tbody .${CSS.escape(`column_${id}`)}`).get();
  }

  private cellAt(row: Element, place: Index): Element | undefined {
    if (!this.isGroup) {
      const className = `column_${this.idAt(place)}`;
      return [...row.children].find(({ classList }) => classList.contains(className));
    }
    // Around the lines of a record with a menu there is a link.
    const content = row.querySelector(':scope > a') ?? row;
    return [...content.querySelectorAll(':scope > div')][toPlace(place)];
  }
}

/** Business code may leave the place out, which must not mean the first column. */
const toPlace = (place: Index): number => Number.parseInt(String(place), 10);

const titleOf = (columnId: string): string => `.${CSS.escape(`${columnId}-thead`)}`;
