import { plainText } from '#core/dialogs/plainText';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { VRB } from '#core/texts/resourceBundle';
import { isEmpty } from '#core/values/kinds';
import { type CellColumn, cellAddress, cellValue, plainCell } from '#kit/lists/cells';
import type { HeaderEntry } from '#kit/lists/headers';
import type { CellEntry } from '#kit/lists/tableRows';
import { ListRenderer } from './listRenderer';

const columnIds = ['PARTICULARS', 'VALUE'];

/** Shows one record, each of its fields in a row with name and value. */
export class PropertySheet extends ListRenderer {
  protected override getListHead(): HeaderEntry[] {
    return columnIds.map((COL_ID, TH_INDEX) => ({
      COL_ID,
      LIST_DATA: this.text(`LBL_${COL_ID}`) || COL_ID,
      TH_INDEX,
      FILTER_ENABLED: TH_INDEX === 0,
    }));
  }

  protected override templateOptions(): Fields {
    return {
      ...super.templateOptions(),
      SHOWHIDE_IND: false,
      FILTERS: undefined,
      pagingRecords: undefined,
      pagination: undefined,
    };
  }

  /** The first field of a record names the column that the second one is a value of. */
  override prepareRows(records: StoreRecord[]): CellEntry[][] {
    return records.map((record) => {
      const { PARTICULARS, VALUE, REC_CURR: rowIndex } = record;
      const column = this.headerData.find(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === PARTICULARS);
      const values = [
        this.nameOf(String(PARTICULARS)),
        cellValue(column?.FLD_DATA_TYPE, VALUE, column as CellColumn | undefined, record),
      ];
      return this.headerArray.map(({ COL_ID, LIST_DATA: colKey }, place) => ({
        key: cellAddress(COL_ID, rowIndex),
        RECORD_ID: COL_ID,
        colKey,
        rowIndex,
        rowValue: values[place],
        title: plainCell(values[place]),
        cssClass: '',
      }));
    });
  }

  protected override recordColumnOrder(): void {
    // Names and values stay where they are.
  }

  private nameOf(property: string): string {
    const { FLD_BUNDLE_KEY } = this.viewMD;
    if (isEmpty(FLD_BUNDLE_KEY)) return property;
    const text = (key: string) => plainText(VRB.getBundleValue(FLD_BUNDLE_KEY, key));
    return text(`LBL_${property}`) || text(property);
  }

  private text(key: string): string {
    const own = VRB.getBundleValue(this.viewMD.FLD_BUNDLE_KEY, key);
    return plainText(own || VRB.getFWBundleValue(key));
  }
}
