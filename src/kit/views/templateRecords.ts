import type { Owner } from '#core/components/lifetime';
import { listPaths, toListValue } from '#core/store/listAnswer';
import { Store } from '#core/store/store';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import type { ViewConfig } from '#workspace/contract/view';
import type { WidgetOwner } from '#workspace/contract/widgetApp';
import type { WidgetFrame } from '#workspace/contract/widgetFrame';
import { widgetRequest } from '../widgets/widgetRequest';
import type { TemplatePlace } from './templateConfig';

/** The records need this of their view. The store also leaves itself there as `store`. */
type RecordsOwner = Owner &
  Pick<ViewConfig, 'md'> & {
    viewConf: WidgetOwner;
    portlet?: Pick<WidgetFrame, 'dateFilters'>;
    store?: unknown;
  };

export interface TemplateDrawing<Row> {
  templatePlace(): TemplatePlace;
  /** Puts the markup on the screen. The records are those that the template got. */
  place(markup: string, records: Row[]): void;
}

/** Loads all records of a view, and has them drawn through one template each time that they come. */
export class TemplateRecords<Row extends StoreRecord> {
  private readonly store: Store;
  private drawings = 0;
  private lastDrawn = 0;

  constructor(
    private readonly view: RecordsOwner,
    private readonly drawing: TemplateDrawing<Row>,
  ) {
    this.store = new Store({
      params: {},
      reader: listPaths,
      scope: view,
      listeners: { load: (records: Row[], data?: Fields) => this.draw(records, data) },
      containerId: view.md.WIDGET_ID,
      dataController: true,
      accumulate: false,
    });
    view.own(() => this.store.destroy());
  }

  /**
   * Asks the widget's business code for the request again, too. Nothing changes until the answer
   * arrives.
   */
  load(): void {
    const { md, viewConf, portlet } = this.view;
    const source = { widgetId: md.WIDGET_ID, viewMd: md.getViewMD(), viewConf };
    this.store.params = { ...widgetRequest({ ...source, fields: portlet?.dateFilters }), start: 0 };
    this.store.reload();
  }

  private draw(records: Row[], additionalData?: Fields): void {
    const { view, drawing } = this;
    const resp = { records, ...toListValue({ records, additionalData }) };
    // Business code may put another template or other records into this.
    const changeable = { config: { ...drawing.templatePlace(), resp } };
    view.viewConf.raiseEvent(VWEC.BEFORE_TEMPLATE_LOAD, changeable);
    const { config } = changeable;
    this.drawings += 1;
    const number = this.drawings;
    const place = view.whileAlive((markup: string) => {
      // A template that had to be fetched may come after that of newer records.
      if (number < this.lastDrawn) return;
      this.lastDrawn = number;
      drawing.place(markup, config.resp.records);
    });
    vq.templateManager.createTemplate(config.file, config.resp, config.basePath).getTemplate(place);
  }
}
