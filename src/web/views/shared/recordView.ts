import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import type { StoreRecord } from '#core/store/storeRecord';
import { isArray, isEmpty } from '#core/values/kinds';
import { listen } from '#kit/document/listen';
import { controlAt } from '#kit/document/markup/controls';
import { askAboutFields } from '#kit/leaving/askAboutEntries';
import type { NoteEntry } from '#kit/leaving/entries';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import { webRequests } from '#kit/widgets/requests/webRequests';
import { bottomButton } from './bottomButtons';
import { othersOfChoice } from './choices';
import { Delays } from './delays';
import {
  type ColumnChange,
  cellsInRow,
  cellsOfRecord,
  changeColumn,
  forEachChange,
  isRadio,
  keepInput,
  type Mark,
  marked,
  markOf,
} from './recordMarks';
import { RecordPages } from './recordPages';
import { type Decider, WebView } from './webView';

/** Business code hears of the drawn elements so many milliseconds later. */
export const templateDelay = 500;

/** An event at an element that a template has marked. */
export interface AtElement {
  currentTarget: Element;
}

/** Shows records through a template, whose marked elements tell business code of clicks and changes. */
export abstract class RecordView extends WebView {
  declare templateConfig: string;
  /** The element that holds what the template has drawn. */
  declare protected area: HTMLElement;
  declare protected delays: Delays;
  /** Has the user asked before they lose what they have changed outside of the fields. */
  declare noteEntry: NoteEntry;
  /** Missing in a view that asks for no records. */
  protected records?: RecordPages;

  abstract loadData(records: StoreRecord[]): void;

  protected override mount(element: HTMLElement): void {
    this.templateConfig = this.md.getViewMD()?.TEMPLATE_CONFIG ?? '';
    this.delays = new Delays(this);
    super.mount(element);
    listen(this, element, 'click', marked.action, (event) => this.handleClick(event));
    listen(this, element, 'change', marked.input, (event) => {
      if (isRadio(event.currentTarget)) this.dropLostChoice(event.currentTarget);
      this.handleInputChange(event);
    });
    const rowAt = (part: Element) => {
      const ofRecord = controlAt(part, '[record_curr]');
      return ofRecord ? this.markOf(ofRecord).record : undefined;
    };
    // A row may have buttons and a menu of its own.
    const buttons = `${bottomButton}, ${marked.action}, [menu-id]`;
    this.noteEntry = askAboutFields(this, {
      area: element,
      fields: marked.input,
      buttons,
      rowAt,
    });
  }

  /** Business code adds its fields here. */
  protected prepareRequest(decider: Decider): RequestParams {
    return viewRequest(webRequests[decider], this.requestSource);
  }

  protected ask(decider: Decider, pageSize?: number | string, fail?: () => void): void {
    const request = this.prepareRequest(decider);
    const show = (records: StoreRecord[]) => this.loadData(records);
    this.records = new RecordPages(this, { request, pageSize, show, fail });
  }

  protected tellDrawn(delay = templateDelay): void {
    this.delays.run(delay, () => {
      const { area: elem, uData } = this;
      this.viewConf.raiseEvent(VWEC.AFTER_TEMPLATE_LOAD, { elem, uData });
    });
  }

  handleClick({ currentTarget }: AtElement): void {
    this.viewConf.raiseEvent(VWEC.CELL_CLICK, this.markOf(currentTarget));
  }

  handleInputChange({ currentTarget }: AtElement): void {
    const mark = this.markOf(currentTarget);
    if (!mark.record) return;
    keepInput(currentTarget, mark);
    this.viewConf.raiseEvent(VWEC.CELL_DATA_CHANGE, mark);
  }

  /** The browser doesn't tell of the radio button that loses its tick to one in another row. */
  private dropLostChoice(ticked: HTMLInputElement): void {
    const { record: chosen } = this.markOf(ticked);
    for (const radio of othersOfChoice(this.area, ticked)) {
      const { record, columnId = '' } = this.markOf(radio);
      if (record && record !== chosen && record[columnId] === radio.value) record[columnId] = '';
    }
  }

  protected markOf(element: Element): Mark {
    return markOf(element, this.store);
  }

  reloadData(): void {
    this.records?.reload();
  }

  getRecords(): StoreRecord[] {
    return this.store?.records ?? [];
  }

  /** Returns the records that the user has selected. */
  getExactSelections(): StoreRecord[] {
    return this.store?.getExactSelections() ?? [];
  }

  updateParams(fields?: unknown): void {
    this.records?.updateParams(fields);
  }

  deleteParams(fields?: unknown): void {
    this.records?.deleteParams(fields);
  }

  /** Callers also hand over the column and a flag, which the changes make needless. */
  setColumnData(
    record: StoreRecord | undefined,
    changes: unknown,
    _columnId?: string,
    _flag?: unknown,
    type?: string,
  ): void {
    if (!record) return;
    const isForRow = type === 'GRID' && isArray(changes);
    forEachChange(changes, (change) => {
      if (isForRow) this.setGridModifiedColumn(record, change);
      else this.setModifiedColumn(record, change);
    });
  }

  setModifiedColumn(record: StoreRecord, change: ColumnChange): void {
    changeColumn(record, change, (...mark) => this.cellsOf(cellsOfRecord, ...mark));
  }

  setGridModifiedColumn(record: StoreRecord, change: ColumnChange): void {
    changeColumn(record, change, (...mark) => this.cellsOf(cellsInRow, ...mark));
  }

  /** The records that the marked elements belong to. */
  protected get markedRecords(): StoreRecord[] {
    return this.store?.records ?? [];
  }

  /** Business code may change a record that has left the page, where its number belongs to another one by now. */
  protected cellsOf(
    find: typeof cellsInRow,
    record: StoreRecord,
    columnId: string,
  ): Iterable<HTMLElement> {
    const { REC_ID } = record;
    const hasLeft = REC_ID && !this.markedRecords.some((one) => one.REC_ID === REC_ID);
    return hasLeft ? [] : find(this.area, record, columnId);
  }

  addClass(record: StoreRecord | undefined, change: ColumnChange, name: string): void {
    this.toggleClass(record, change, name, true);
  }

  removeClass(record: StoreRecord | undefined, change: ColumnChange, name: string): void {
    this.toggleClass(record, change, name, false);
  }

  private toggleClass(
    record: StoreRecord | undefined,
    { columnId }: ColumnChange,
    name: string,
    isOn: boolean,
  ): void {
    if (!record || isEmpty(columnId)) return;
    for (const cell of this.cellsOf(cellsOfRecord, record, columnId)) {
      cell.classList.toggle(name, isOn);
    }
  }
}
