import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { Store } from '#core/store/store';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { $ } from '#kit/document/jquery';
import type { TemplatePlace } from '#kit/views/templateConfig';
import { announceDrawing } from '#kit/views/viewAnnouncements';
import { widgetRequest } from '#kit/widgets/widgetRequest';
import { WidgetView } from './widgetView';

const answerPlaces = {
  root: 'response.value.ALL_RECORDS',
  totalProperty: 'response.value.TOTAL_COUNT',
  additionalData: 'response.value.ADDITIONAL_DATA',
};

/** Draws all records of the widget through one template, each time that they come. */
export abstract class RecordsView<Row extends StoreRecord = StoreRecord> extends WidgetView {
  declare store: Store;
  /** What stands on the screen, as the template got it. */
  declare records: Row[];
  declare private drawings: number;
  declare private lastDrawn: number;

  override initialize(): void {
    super.initialize();
    this.records = [];
    this.drawings = 0;
    this.lastDrawn = 0;
    this.store = new Store({
      params: {},
      reader: answerPlaces,
      scope: this,
      listeners: { load: this.draw },
      containerId: this.widgetId,
      dataController: true,
      accumulate: false,
    });
    this.on('destroy', () => this.store.destroy());
  }

  protected override start(): void {
    this.refresh();
  }

  /** Asks the widget's business code for the request again, too. Until the answer all stays as it is. */
  refresh(): void {
    const { widgetId, viewMd, viewConf, portlet } = this;
    const fields = portlet?.dateFilters;
    this.store.params = { ...widgetRequest({ widgetId, viewMd, viewConf, fields }), start: 0 };
    this.store.reload();
  }

  protected abstract templatePlace(): TemplatePlace;

  /** For what a view does with its markup before anybody hears of it. */
  protected complete(finish: () => void): void {
    finish();
  }

  private draw(records: Row[], additionalData?: Fields): void {
    const resp = { records, ALL_RECORDS: records, ADDITIONAL_DATA: additionalData };
    const drawing = { config: { ...this.templatePlace(), resp } };
    this.viewConf.raiseEvent(VWEC.BEFORE_TEMPLATE_LOAD, drawing);
    const { config } = drawing;
    this.drawings += 1;
    const number = this.drawings;
    vq.templateManager
      .createTemplate(config.file, config.resp, config.basePath)
      .getTemplate((markup) => {
        // A template that had to be fetched may come after that of newer records.
        if (this.hasEnded || number < this.lastDrawn) return;
        this.lastDrawn = number;
        this.records = config.resp.records;
        this.place(markup);
      });
  }

  private place(markup: string): void {
    // Not by the library's own way, which runs the scripts in it.
    $(this.elem).empty().prop('innerHTML', markup);
    this.complete(() => announceDrawing(this, { isLastRecord: true, recordIndex: 0 }));
  }
}
