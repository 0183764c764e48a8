import { publish } from '#core/registries/publish';
import type { StoreRecord } from '#core/store/storeRecord';
import type { ColumnRecord } from '#kit/lists/columnRecords';
import type { TableCell } from '../../table/tableTypes';
import { startDrawing } from '../../views/utilityView';
import { registerListView } from '../listViews';
import { ListTable } from '../view/listTable';

const titles = ['PARTICULARS', 'VALUE'];

/** Shows the properties of one thing below one another. Each record holds the value of one column. */
export class PropertyTable extends ListTable {
  override get columns(): ColumnRecord[] {
    return this.utility.columnArray
      .slice(0, titles.length)
      .map((column, index) => ({ ...column, LIST_DATA: titles[index] ?? '' }))
      .filter(({ VISIBLE_IND }) => VISIBLE_IND === 'Y');
  }

  protected override get opensAllRows(): boolean {
    return String(this.multiView?.defaultColumns) === 'ALL';
  }

  /** Properties can't be selected, and raise no events for a form. */
  protected override beginTable(): void {
    this.parentScope = undefined;
  }

  protected override finishTable(): void {
    this.listTable.tBodies[0]?.classList.toggle('showAllcol', this.opensAllRows);
  }

  protected override createCells(record: StoreRecord, index: number): TableCell[] {
    const property = this.utility.columnArray[this.start + index];
    const title = { value: property?.LIST_DATA };
    const value = { type: property?.DATA_TYPE, value: record.VALUE };
    return this.columns.map(({ COL_ID, LIST_DATA }) => {
      const source = LIST_DATA === titles[0] ? title : value;
      const template = this.templateOf(COL_ID);
      const content = this.processColumnData({ ...source, column: property, record, template });
      return { content, value: source.value };
    });
  }
}

const PropertyStart = startDrawing(PropertyTable);

registerListView(['PROPERTY'], PropertyStart);
publish('init.listpropertyView', PropertyTable);
publish('wux.lib.view.popertyList', PropertyStart);
