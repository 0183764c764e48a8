import { isEmpty } from '#core/values/kinds';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { ListTable } from '../lists/view/listTable';
import type { ShownView } from '../widgets/multiView/multiView';

type Index = number | string;

/** The view of a widget. It has only those of these members that make sense for it. */
export interface WrappedView extends ShownView {
  md?: ViewMetadata;
  drawing?: Partial<ListTable>;
}

interface Cell {
  rowIndex: Index;
  columnIndex?: Index;
}

/** Selects rows, columns or cells of a widget. A single one needs no list. */
export interface PartsRequest {
  /** "ROW", "COLUMN" or "CELL". */
  selector?: string;
  rowIndex?: Index | Index[];
  columnIndex?: Index | Index[];
  columnId?: string | string[];
  cells?: Cell | Cell[];
}

/** Finds rows, columns and cells of a list, be it a table or a list in groups. */
export class WrappedRows {
  private readonly isGroup: boolean;

  constructor(
    /** Empty once the widget has ended. */
    private readonly frame: JQuery,
    private readonly view?: WrappedView,
  ) {
    this.isGroup = view?.md?.FLD_VIEW_TYPE === 'GROUP';
  }

  /** Returns one list of elements for each requested row, column or cell. */
  find(request: PartsRequest): Element[][] {
    const { selector, rowIndex = [], columnIndex = [], columnId = [], cells = [] } = request;
    switch (selector) {
      case 'ROW':
        return [rowIndex].flat().map((index) => this.rowsAt(index));
      case 'COLUMN':
        if (!isEmpty(columnIndex)) return [columnIndex].flat().map((index) => this.columnAt(index));
        return [columnId].flat().map((id) => this.columnOf(id));
      case 'CELL':
        return [cells]
          .flat()
          .map(({ rowIndex: index, columnIndex: column = '' }) =>
            this.rowsAt(index).flatMap((row) => this.cellAt(row, column) ?? []),
          );
      default:
        return [];
    }
  }

  /** Shows or hides a column with its title. A grouped list knows its columns only by index. */
  showColumn(isShown: boolean, columnId = '', index: Index = ''): void {
    if (columnId === '' && index === '') return;
    const id = columnId || this.idAt(index);
    const title = this.headers.find((header) => header.querySelector(titleOf(id)));
    const cells = this.isGroup ? this.columnAt(index) : this.columnOf(id);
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

  private idAt(index: Index): string {
    const header = this.view?.drawing?.visibleColsArray?.[toNumber(index)];
    return header?.querySelector('span')?.className.replace(/-thead$/, '') ?? '';
  }

  private columnAt(index: Index): Element[] {
    if (!this.isGroup) return this.columnOf(this.idAt(index));
    return this.rows.flatMap((row) => this.cellAt(row, index) ?? []);
  }

  private columnOf(id: string): Element[] {
    if (this.isGroup || id === '') return [];
    return this.frame.find(`tbody .${CSS.escape(`column_${id}`)}`).get();
  }

  private cellAt(row: Element, index: Index): Element | undefined {
    if (!this.isGroup) {
      const className = `column_${this.idAt(index)}`;
      return [...row.children].find(({ classList }) => classList.contains(className));
    }
    // If the record has a menu, a link surrounds its lines.
    const content = row.querySelector(':scope > a') ?? row;
    return [...content.querySelectorAll(':scope > div')][toNumber(index)];
  }
}

/** Business code may omit the index, which must not mean the first column. */
const toNumber = (index: Index): number => Number.parseInt(String(index), 10);

const titleOf = (columnId: string): string => `.${CSS.escape(`${columnId}-thead`)}`;
