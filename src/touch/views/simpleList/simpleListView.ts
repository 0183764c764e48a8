/*
 * Draws records as a plain list and hands the record of a tapped entry to the handler that is
 * registered for the view. The constructor does all the drawing, and on the way writes formatted
 * amounts and dates back into the records. A tap finds its record by the position of the entry, so
 * list and records have to keep the same order.
 */
import { QCCHF } from '#core/registries/handlerRegistries';
import { publish } from '#core/registries/publish';
import type { StoreRecord } from '#core/store/storeRecord';
import { isEmpty } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { type ColumnRecord, columnRecords } from '#kit/lists/columnRecords';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { viewsModel } from '../../menus/viewsModel';
import { noRecordsText } from '../records/noRecordsText';
import { createRecordItem, createRecordList } from '../records/recordItem';
import { shownValue } from '../records/shownValue';

interface SimpleListSettings {
  md: ViewMetadata;
  /** The records. Their amounts and dates get the format that the user sees. */
  bd?: StoreRecord[];
  parent?: Element;
  widgetID: string;
}

interface CellClickHandler {
  processCellClick(columnId: '', value: '', view: object, record: { data?: StoreRecord }): void;
}

const writtenTypes = ['float', 'date'];

/** Shows records that have been loaded already, each with all its columns. */
export class SimpleListView {
  readonly md: ViewMetadata;
  readonly viewMD: ViewMetadata;
  readonly bd: StoreRecord[];
  readonly parent?: Element;
  readonly widgetID: string;
  readonly isContextEnable: boolean;
  readonly list: HTMLElement;
  private readonly columns: ColumnRecord[];

  constructor({ md, bd, parent, widgetID }: SimpleListSettings) {
    this.md = md;
    this.viewMD = md;
    this.bd = bd ?? [];
    this.parent = parent;
    this.widgetID = widgetID;
    this.isContextEnable = !isEmpty(viewsModel.getContextMenuList(md.VIEW_ID ?? ''));
    this.columns = columnRecords(md);
    // The entries need bd, isContextEnable and columns, so this has to come after them.
    this.list = createRecordList(this.createLIElements());
    // Without a parent, the list is made but not put on the page.
    parent?.append(this.bd.length > 0 ? this.list : noRecordsText(md));
    listen(pageOwner, this.list, 'click', 'li', ({ currentTarget }) => {
      this.pass(this.bd[$(currentTarget).index()]);
      return false;
    });
  }

  createLIElements(): HTMLElement[] {
    return this.bd.map((record, index) => {
      const marks = { item_id: String(index), column_id: String(index) };
      return createRecordItem({
        columns: this.columns,
        shownOf: (column) => this.writeShown(column, record),
        ...(this.isContextEnable && { marks, hasLink: true }),
      });
    });
  }

  /** Business code gets the values in the format that the user sees. */
  private writeShown(column: ColumnRecord, record: StoreRecord): unknown {
    const shown = shownValue(column, record);
    // The caller's record itself is changed: '1,000.5' becomes '1,000.50', and an empty date
    // becomes ''. Each record should pass here once, since a second pass would read a date in the
    // user's format as one in the request format.
    if (writtenTypes.includes(column.DATA_TYPE ?? '')) record[column.COL_ID] = shown;
    return shown;
  }

  private pass(data?: StoreRecord): void {
    // The handler is looked up at the tap, so one registered after drawing is found too. Without
    // one, the tap does nothing.
    const Handler = QCCHF.getHandler(this.md.VIEW_ID ?? '');
    if (!Handler) return;
    (new Handler() as CellClickHandler).processCellClick('', '', this, { data });
  }
}

publish('vq.lib.view.simplelist', SimpleListView);
