import { plainText } from '#core/dialogs/plainText';
import { publish } from '#core/registries/publish';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { VRB } from '#core/texts/resourceBundle';
import { type CellColumn, cellValue, plainCell } from '#kit/lists/cells';
import type { HeaderEntry } from '#kit/lists/headers';
import { groupRecords, type RecordGroup } from '#kit/lists/recordGroups';
import type { CellEntry } from '#kit/lists/tableRows';
import { ListRenderer } from '../listRenderer';
import type { ListView } from '../listView';
import { bindGroups, groupHeading, openFirstGroups, prepareGroups } from './groupRows';
import { letHeadersGroup } from './headerDrop';

/** Titles and rows in turn, as the template draws them. */
type GroupedRows = (string | CellEntry[][])[];

/** Shows the records of an answer in groups that open and close. */
export class ListGroup extends ListRenderer {
  /** Changes only by the user's hand, so it outlives the answers. */
  groupedCols: string[];
  /** For the store, which tells the list of new records before it hands them over. */
  private isWaiting = false;

  constructor(config: { scope: ListView }) {
    super(config);
    this.groupedCols = [...((this.viewMD.FLD_GROUPING_COLUMNS || []) as string[])];
    bindGroups(this);
  }

  /** Two levels group. What else the metadata names stays a column. */
  private get levels(): string[] {
    return this.groupedCols.slice(0, 2);
  }

  private isGrouping = ({ COL_ID }: HeaderEntry): boolean => this.levels.includes(COL_ID);

  protected override shownColumns(): HeaderEntry[] {
    return this.headerArray.filter((column) => !this.isGrouping(column));
  }

  protected override templateOptions(): Fields {
    const { headerArray, levels, records } = this;
    const headerCols = this.shownColumns();
    return {
      ...super.templateOptions(),
      headerCols,
      groupedColsExceptDisplay: headerArray.filter(this.isGrouping),
      GROUPING_ENABLED: 'true',
      GROUPCOLS: levels.map((COLID) => ({ COLID, LBL: this.utility.getTextByColumnID(COLID) })),
      labelGroupBy: plainText(VRB.getFWBundleValue('LBL_GROUP_BY')),
      rows: undefined,
      groupedRows: this.groupedRows(records),
      pagination: undefined,
    };
  }

  private groupedRows(records: StoreRecord[]): GroupedRows {
    const [first = '', second] = this.levels;
    const column = this.headerData.find(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === first);
    const titleOf = (record: StoreRecord) =>
      plainCell(cellValue(column?.FLD_DATA_TYPE, record[first], column as CellColumn, record));
    const valuesOf = [titleOf, ...(second ? [(record: StoreRecord) => record[second]] : [])];
    const flatten = (groups: RecordGroup[], kind: 'parent' | 'subgroup'): GroupedRows =>
      groups.flatMap(({ title, records: members, groups: inner }) => [
        groupHeading(title, kind),
        ...(inner ? flatten(inner, 'subgroup') : [this.prepareRows(members)]),
      ]);
    return flatten(groupRecords(records, valuesOf), 'parent');
  }

  protected override enliven(): void {
    prepareGroups(this.listBodyCont);
    letHeadersGroup(this);
    super.enliven();
    openFirstGroups(this.listBodyCont, this.viewMD.FLD_INIT_GROUP_STAGE);
  }

  /** The new column takes the place of the first one. */
  groupBy(columnId: string): void {
    this.groupedCols = [...this.groupedCols.slice(1), columnId];
    this.renderListApp();
  }

  /** One column always groups. */
  ungroup(columnId: string): void {
    if (this.groupedCols.length < 2) return;
    this.groupedCols = this.groupedCols.filter((id) => id !== columnId);
    this.renderListApp();
  }

  /** The record may belong anywhere, so the groups are made anew as soon as the list has it. */
  override addRow(): void {
    if (this.isWaiting) return;
    this.isWaiting = true;
    queueMicrotask(() => {
      this.isWaiting = false;
      if (this.parentCont) this.renderListApp();
    });
  }
}

publish('vq.lib.listGroup', ListGroup);
