import type { Owner } from '#core/components/lifetime';
import { listPaths } from '#core/store/listAnswer';
import { Store } from '#core/store/store';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import type { ViewConfig } from '#workspace/contract/view';
import type { WidgetOwner } from '#workspace/contract/widgetApp';
import type { WidgetFrame } from '#workspace/contract/widgetFrame';
import type { FailedLoad } from '../widgets/failedLoad';
import { phoneRequests } from '../widgets/requests/phoneRequests';
import { viewRequest } from '../widgets/requests/viewRequest';
import type { TemplateAddress } from './templateConfig';
import { DrawingOrder, drawWholeTemplate } from './wholeTemplate';

/** What the records need of their view. The store also sets itself there as `store`. */
type RecordsOwner = Owner &
  Pick<ViewConfig, 'md'> & {
    viewConf: WidgetOwner;
    failedLoad: FailedLoad;
    portlet?: Pick<WidgetFrame, 'dateFilters'>;
    store?: unknown;
  };

export interface TemplateDrawing<Row> {
  templateAddress(): TemplateAddress;
  /** Inserts the markup into the view. The records are those that the template got. */
  insert(markup: string, records: Row[]): void;
}

/** Loads all records of a view, and draws them with one template after each load. */
export class TemplateRecords<Row extends StoreRecord> {
  private readonly store: Store;
  private readonly drawings = new DrawingOrder();

  constructor(
    private readonly view: RecordsOwner,
    private readonly drawing: TemplateDrawing<Row>,
  ) {
    this.store = new Store({
      params: {},
      reader: listPaths,
      scope: view,
      listeners: {
        load: (records: Row[], data?: Fields) => {
          view.failedLoad.end();
          this.draw(records, data);
        },
        loadfailed: () => view.failedLoad.tell(),
      },
      containerId: view.md.WIDGET_ID,
      dataController: true,
      accumulate: false,
    });
    view.own(() => this.store.destroy());
  }

  /**
   * Also asks the widget's business code for the request again. Nothing changes until the answer
   * arrives.
   */
  load(): void {
    const { md, viewConf, portlet } = this.view;
    const source = { widgetId: md.WIDGET_ID, viewMd: md.getViewMD(), viewConf, portlet };
    this.store.params = { ...viewRequest(phoneRequests.records, source), start: 0 };
    this.store.reload();
  }

  private draw(records: Row[], additionalData?: Fields): void {
    const { view, drawing } = this;
    const isNewest = this.drawings.begin();
    const insert = view.whileAlive((markup: string, drawn: Row[]) => {
      if (isNewest()) drawing.insert(markup, drawn);
    });
    drawWholeTemplate(
      view.viewConf,
      { ...drawing.templateAddress(), records, additionalData },
      insert,
    );
  }
}
