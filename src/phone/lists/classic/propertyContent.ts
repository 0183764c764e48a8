import { plainText } from '#core/dialogs/plainText';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { bundleText } from '#core/texts/bundleText';
import { VRB } from '#core/texts/resourceBundle';
import { isEmpty } from '#core/values/kinds';
import { cellAddress, plainCell } from '#kit/lists/cells';
import type { HeaderEntry } from '#kit/lists/headers';
import type { CellEntry } from '#kit/lists/tableRows';
import { noDataText } from '#kit/views/viewTexts';
import { TableContent } from './tableContent';

const columnIds = ['PARTICULARS', 'VALUE'];

/** Shows one record, with the name and value of each field in a row. */
export class PropertyContent extends TableContent {
  override readonly isArrangeable = false;
  override readonly hasPages = false;

  override head(): HeaderEntry[] {
    return columnIds.map((COL_ID, TH_INDEX) => ({
      COL_ID,
      LIST_DATA: this.text(`LBL_${COL_ID}`) || COL_ID,
      TH_INDEX,
      FILTER_ENABLED: TH_INDEX === 0,
    }));
  }

  override options(): Fields {
    const { model, ptScope } = this.list;
    return {
      ...super.options(),
      SHOWHIDE_IND: false,
      FILTERS: undefined,
      pagingRecords: undefined,
      pagination: undefined,
      NODATA: model.records.length > 0 ? undefined : plainText(noDataText(ptScope.viewMd)),
    };
  }

  /** The first field of a record names a column, and the second one is its value. */
  override rows(records: StoreRecord[]): CellEntry[][] {
    return records.map((record) => {
      const { PARTICULARS, VALUE, REC_CURR: rowIndex } = record;

      const values = [
        this.nameOf(String(PARTICULARS)),
        this.list.columns.format(PARTICULARS, VALUE, record),
      ];
      return this.list.headerArray.map(({ COL_ID, LIST_DATA: colKey }, index) => ({
        key: cellAddress(COL_ID, rowIndex),
        RECORD_ID: COL_ID,
        colKey,
        rowIndex,
        rowValue: values[index],
        title: plainCell(values[index]),
        cssClass: '',
      }));
    });
  }

  private nameOf(property: string): string {
    const { bundleKey } = this.list.model.settings;
    if (isEmpty(bundleKey)) return property;
    const text = (key: string) => bundleText(bundleKey, key);
    return text(`LBL_${property}`) || text(property);
  }

  private text(key: string): string {
    return bundleText(this.list.model.settings.bundleKey, key, VRB.getFWBundleKey());
  }
}
