import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { frameworkText } from '#core/texts/frameworkText';
import { htmlDecode, htmlEncode } from '#core/values/texts';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { plainCell } from '#kit/lists/cells';
import type { HeaderEntry } from '#kit/lists/headers';
import type { RecordGroup } from '#kit/lists/recordGroups';
import { groupRecords } from '#kit/lists/recordGroups';
import type { CellEntry } from '#kit/lists/tableRows';
import { TableContent } from '../tableContent';
import { groupHeading } from './groupRows';

/** Titles alternate with the rows of their groups, since the template draws them in this order. */
type GroupedRows = (string | CellEntry[][])[];

/**
 * In groups, only amounts are aligned at the end of their cells. Whole numbers are aligned like
 * text.
 */
const besideTexts = (column: HeaderEntry): HeaderEntry =>
  column.DATA_TYPE === 'int'
    ? { ...column, cssClass: column.cssClass?.replace('text-right', '').trim() }
    : column;

/** Prepares the template data of a table with grouped records. */
export class GroupContent extends TableContent {
  override readonly hasPages = false;
  /** Only the user changes these, so they are kept when new records arrive. */
  groupedCols = this.list.model.settings.groupingColumns;

  /** Only two columns group the records. Further ones in the metadata stay columns. */
  private get levels(): string[] {
    return this.groupedCols.slice(0, 2);
  }

  private isGrouping = ({ COL_ID }: HeaderEntry): boolean => this.levels.includes(COL_ID);

  protected override shownColumns(): HeaderEntry[] {
    return this.list.headerArray.filter((column) => !this.isGrouping(column)).map(besideTexts);
  }

  override options(): Fields {
    const { headerArray, utility, model } = this.list;
    return {
      ...super.options(),
      headerCols: this.shownColumns(),
      groupedColsExceptDisplay: headerArray.filter(this.isGrouping),
      GROUPING_ENABLED: 'true',
      GROUPCOLS: this.levels.map((COLID) => ({ COLID, LBL: utility.getTextByColumnID(COLID) })),
      labelGroupBy: frameworkText('LBL_GROUP_BY'),
      rows: undefined,
      groupedRows: this.groupedRows(model.records),
      pagination: undefined,
    };
  }

  private groupedRows(records: StoreRecord[]): GroupedRows {
    const [first = '', second] = this.levels;
    const { columns, ptScope } = this.list;
    const titleOf = (value: unknown, text: string) =>
      ptScope.writtenMarkup.has(value) ? cleanMarkup(String(value)) : htmlEncode(text);
    const outerTitle = (record: StoreRecord) =>
      titleOf(record[first], plainCell(columns.format(first, record[first], record)));
    const innerTitle = ({ [second ?? '']: value }: StoreRecord) =>
      titleOf(value, htmlDecode(value));
    const valuesOf = second ? [outerTitle, innerTitle] : [outerTitle];
    const flatten = (groups: RecordGroup[], kind: 'parent' | 'subgroup'): GroupedRows =>
      groups.flatMap(({ title, records: members, groups: inner }) => [
        groupHeading(title, kind),
        ...(inner ? flatten(inner, 'subgroup') : [this.rows(members)]),
      ]);
    return flatten(groupRecords(records, valuesOf), 'parent');
  }
}
