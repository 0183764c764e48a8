import type { StoreRecord } from '#core/store/storeRecord';
import { htmlDecode } from '#core/values/texts';
import { $ } from '#kit/document/jquery';
import { readTemplateConfig } from '#kit/views/templateConfig';
import { drawRecords } from '../../views/shared/recordTemplate';
import type { WebView } from '../../views/shared/webView';
import { dataTypes } from '../../widgets/dataTypes/dataTypes';
import { boxCell, cellContent, menuCell, valueCell } from '../table/tableCells';
import type { TableColumn } from '../table/tableColumns';

interface RowSettings {
  columns: TableColumn[];
  /** Each row has a box that selects it. */
  hasBoxes: boolean;
  menu: ReturnType<WebView['md']['getContextMenu']>;
  /** Makes the cells in place of the columns. */
  createCells?: (record: StoreRecord, position: number) => HTMLElement[];
}

/** Other bindings have templates under the same name that don't make rows. */
const isRowTemplate = (template: string): boolean => /^\s*<tr[\s>]/i.test(template);

/** Makes the rows of a list, with a cell for each column or from the row template of the metadata. */
export class ListRows {
  /** Empty where the list draws its columns. */
  readonly template: string;

  constructor(
    private readonly view: WebView,
    private readonly settings: RowSettings,
  ) {
    const template = readTemplateConfig(view.md.getViewMD()?.TEMPLATE_CONFIG);
    this.template = isRowTemplate(template) ? template : '';
  }

  /** Calls back with the rows at once, or when the compiler of templates has loaded. */
  draw(records: StoreRecord[], onRows: (rows: HTMLTableRowElement[]) => void, first = 0): void {
    if (this.template) {
      const onCells = (drawn: DocumentFragment[]) =>
        onRows(drawn.map((cells, index) => this.createRow(records[index], cells, first + index)));
      drawRecords(this.view, this.template, records, onCells, first);
      return;
    }
    const { createCells = this.createCells } = this.settings;
    onRows(
      records.map((record, position) => {
        const cells = document.createDocumentFragment();
        cells.append(...createCells(record, position));
        return this.createRow(record, cells, position);
      }),
    );
  }

  /** Formats a changed value like the others of its column. */
  format(cells: Iterable<HTMLElement>, record: StoreRecord, columnId: string): void {
    const column = this.settings.columns.find(({ id }) => id === columnId);
    for (const cell of cells) {
      if (!this.template && column) cell.replaceChildren(cellContent(column, record));
      delete cell.dataset.isFormatted;
      dataTypes.applyFormatting($(cell).parent());
    }
  }

  private createCells = (record: StoreRecord, position: number): HTMLElement[] =>
    this.settings.columns.map((column) => valueCell(column, record, position));

  private createRow(
    record: StoreRecord = {},
    cells: DocumentFragment,
    position: number,
  ): HTMLTableRowElement {
    const { columns, hasBoxes, menu } = this.settings;
    const row = document.createElement('tr');
    row.setAttribute('record_curr', String(position));
    row.append(cells);
    // The box has to stand below the one in the head, so the last cell of a short template gets wider.
    const missing = columns.length - row.cells.length;
    const last = [...row.cells].at(-1);
    if (this.template && last && missing > 0) last.colSpan += missing;
    const label = htmlDecode(record[columns[0]?.id ?? '']);
    if (menu.length > 0 && !row.querySelector('[menu-id]')) {
      row.append(menuCell(menu, position, label));
    }
    if (hasBoxes && !row.querySelector('[data-chk-single]')) {
      row.append(boxCell({ label, position }));
    }
    dataTypes.applyFormatting($(row));
    return row;
  }
}
