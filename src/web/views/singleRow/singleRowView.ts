/*
 * Draws a short list of records from a template and lets business code answer the user's input. On
 * start the view builds its area, mounts it and asks for records. `loadData` then replaces the
 * content of the area, formats the marked columns and tells that the drawing is done, in this
 * order, as formatting looks for its cells inside the area. An input goes the other way, from the
 * element to its record and on to the event of the widget.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import type { StoreRecord } from '#core/store/storeRecord';
import { element } from '#kit/document/element';
import { $ } from '#kit/document/jquery';
import { positive } from '#kit/lists/paging';
import { dataTypes } from '../../widgets/dataTypes/dataTypes';
import { keepInput } from '../shared/recordMarks';
import { drawRecords } from '../shared/recordTemplate';
import { type AtElement, RecordView } from '../shared/recordView';
import { replaceContent } from '../shared/replaceContent';
import { createViewElement, noDataMessage, viewHeading } from '../shared/viewParts';

const defaultPageSize = 3;

/** Shows a few records below one another, such as the latest ones. */
export class SingleRowListView extends RecordView {
  declare divId: string;
  pageSize?: string;

  /**
   * The area has to exist before the request goes out, since `loadData` draws into it.
   */
  override initialize(): void {
    const { md, WIDGET_ID, loadingInContainer } = this;
    this.divId = `${WIDGET_ID}_${md.getViewId()}_SRLIST`;
    this.pageSize = md.getRecordsPerPage();
    this.area = element(
      'div',
      { id: this.divId, class: 'widget-block' },
      element('div', { class: `${this.divId} col20` }),
    );
    if (!loadingInContainer) {
      $(this.area).addClass(`widgetcontainer widgetcontent widgetcontainer_${this.divId}`);
    }
    const root = createViewElement(this);
    root.append(...viewHeading(this, { byHeader: true, outsideContainers: true }), this.area);
    this.mount(element('div', { class: WIDGET_ID }, root));
    // A missing page size or one of '0' gives 3. Business code wins over the address where both
    // name a field.
    this.ask('businessCode', positive(this.pageSize) || defaultPageSize);
  }

  loadData(records: StoreRecord[]): void {
    drawRecords(this, this.templateConfig, records, (drawn) => {
      // Takes the last element out of `drawn`. Of three elements two stay as they are and the
      // third gets the wrapper. An empty list has no last one, so the message takes its place.
      const last = drawn.pop();
      const end = last ? element('span', { class: 'last-row' }, last) : noDataMessage(this);
      replaceContent(this.area, ...drawn, end);
      this.formatColumns();
      this.tellDrawn();
    });
  }

  /** Each of the marked elements shows its value as a list would. */
  private formatColumns(): void {
    const types = dataTypes.getColumnTypeMap();
    for (const column of this.md.getVisibleColumns()) {
      const type = types[this.md.getColType(column) ?? ''];
      // The column ID comes from metadata, and a quote or bracket in it would break the selector
      // if it weren't escaped.
      const cells = `[data-format="true"][column_id="${CSS.escape(column.FLD_COLUMN_ID)}"]`;
      // `applyFormatting` runs after the loop, when the cells carry their types. Columns of an
      // unknown type are left unmarked.
      if (type) $(this.area).find(cells).attr('type', type);
    }
    dataTypes.applyFormatting($(this.area));
  }

  /** Business code can change the record and its elements at once. */
  override handleInputChange({ currentTarget }: AtElement): void {
    const mark = this.markOf(currentTarget);
    const { record, columnId } = mark;
    if (!record) return;
    // Keeps the input before the event is raised, so a value that business code sets for the same
    // column comes later and wins.
    keepInput(currentTarget, mark);
    // Bound to this record and column, so a handler passes just the changes.
    const setData = (changes: unknown) => this.setColumnData(record, changes, columnId);
    this.viewConf.raiseEvent(VWEC.CELL_DATA_CHANGE, { ...mark, setData });
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'SINGLE_ROW_LIST' }, SingleRowListView);
publish('vq.lib.view.SingleRowListView', SingleRowListView);
