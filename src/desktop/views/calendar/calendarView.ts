import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import type { RequestParams } from '#core/server/requestConfig';
import { readListAnswer } from '#core/store/listAnswer';
import { frameworkText } from '#core/texts/frameworkText';
import { decode } from '#core/values/encoding';
import { noDataText } from '#kit/views/viewTexts';
import { desktopRequests } from '#kit/widgets/requests/desktopRequests';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import type { Column, ViewMetadata } from '#workspace/widgets/viewRecords';
import { type DayRecord, descriptionsOf } from '../../calendar/describedCalendar';
import { Component, registerType } from '../../toolkit/base/component';
import '../../toolkit/layouts/flowLayouts';
import { Panel } from '../../toolkit/panel/panel';
import { RecordRequest } from '../records/recordRequest';
import { requestSource } from '../records/requestSource';
import { registerView } from '../registerView';
import type { ViewOperations, ViewSettings } from '../view';
import { EventCalendar } from './eventCalendar';
import './calendarView.css';

/** Shows the records of a widget on the days of a month. */
export class CalendarView extends Panel implements ViewOperations {
  declare widgetId: string;
  declare viewConf: ViewSettings['viewConf'];
  declare mvConf: ViewSettings['mvConf'];
  declare mvh: ViewSettings['mvh'];
  productCode?: string;
  subProductCode?: string;
  functionCode?: string;
  /** Fields of the requests that win over all others. */
  filterparams?: RequestParams;
  /** The text and the class of the mask during a load. */
  loadMask?: { msg?: string; cls?: string };
  declare private calendar: EventCalendar;
  declare private loading: RecordRequest;
  declare private isRefreshed: boolean;

  constructor(settings: ViewSettings) {
    super(settings as object);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), header: false, layout: 'fit' };
  }

  override initComponent(): void {
    this.isRefreshed = false;
    this.loading = new RecordRequest(
      this,
      () => this.load(),
      () => this.clearNote(),
    );
    this.calendar = new EventCalendar();
    this.items = [this.calendar];
    this.bbar = new Component({ cls: 'vq-calendar-note', hidden: true });
    super.initComponent();
    this.load();
  }

  /** Loads the records again. The server then ignores its cache. */
  reloadData(): void {
    this.isRefreshed = true;
    this.load();
  }

  /** Always false, so that the widget loads new records whenever it opens. */
  isDataAvailable(): boolean {
    return false;
  }

  /** The calendar fills the view, so it gets the height, too. */
  updateHeight(height: number): void {
    this.setHeight(height);
  }

  /** Shows below the calendar that there are no records. */
  showEmptyMessage(): void {
    this.bottomBar?.update(noDataText(this.viewMd));
    this.bottomBar?.show();
  }

  /** Returns the fields that a chart of the view would show on its axes. */
  getXYSeries() {
    const columns = this.viewMd.FLD_COLUMN_LIST || [];
    const isOfY = (column: Column) => column.FLD_Y_SERIES_IND === 'Y';
    const ofY = columns.filter(isOfY);
    const ofX = columns.filter((column) => column.FLD_X_SERIES_IND === 'Y' && !isOfY(column));
    return {
      X_COLUMN: ofX.map((column) => column.FLD_COLUMN_ID),
      X_COLUMN_LABEL: ofX.map((column) => column.FLD_COLUMN_DISPLAY_NAME_KEY),
      X_COLUMN_DATA_TYPE: ofX.map((column) => column.FLD_DATA_TYPE),
      Y_COLUMN: ofY.map((column) => column.FLD_COLUMN_ID),
      Y_COLUMN_LABEL: ofY.map((column) => column.FLD_COLUMN_DISPLAY_NAME_KEY),
      Y_COLUMN_DATA_TYPE: ofY.map((column) => column.FLD_DATA_TYPE),
    };
  }

  private get viewMd(): ViewMetadata {
    return this.viewConf.VIEW_MD ?? {};
  }

  private load(): void {
    const { msg = frameworkText('LOADING_MSG'), cls } = this.loadMask ?? {};
    this.calendar.mask(msg, cls);
    this.loading.send({
      params: this.requestFields(),
      take: ({ responseText }) => this.take(responseText),
      // The page has already told the user, who keeps the records that were there.
      fail: () => this.calendar.unmask(),
    });
  }

  /** Opens the line below the calendar for another message. */
  private clearNote(): HTMLElement {
    const note = this.bottomBar as Component;
    note.update('');
    note.show();
    return note.element;
  }

  /** Returns the fields of a request. The widget gets a new copy each time, since it may change that. */
  private requestFields(): RequestParams {
    const { filterparams, isRefreshed } = this;
    const fields = isRefreshed ? { REFRESH_DATA: 'Y' } : {};
    return viewRequest(desktopRequests.calendar, { ...requestSource(this), fields, filterparams });
  }

  private take(text: string): void {
    let records: DayRecord[] | undefined;
    try {
      ({ records } = readListAnswer<DayRecord>(decode(text)));
    } catch (error) {
      LOGGER.error(`The days of ${this.widgetId} can't be read.`, error);
    }
    this.showRecords(records ?? []);
    if (records?.length === 0) this.showEmptyMessage();
  }

  /** Shows the records of an answer. No message of the load before may stay. */
  private showRecords(records: DayRecord[]): void {
    this.bottomBar?.hide();
    this.calendar.unmask();
    this.calendar.showDates(descriptionsOf(records));
  }
}

registerType('calendar-view', CalendarView);
registerView('CALENDAR', CalendarView);
publish('vq.calendar.calendarviewpanel', CalendarView);
