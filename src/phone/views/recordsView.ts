import type { Store } from '#core/store/store';
import type { StoreRecord } from '#core/store/storeRecord';
import { $ } from '#kit/document/jquery';
import { keepChoicesApart } from '#kit/document/templates/templateForms';
import type { TemplateAddress } from '#kit/views/templateConfig';
import { TemplateRecords } from '#kit/views/templateRecords';
import { announceDrawing } from '#kit/views/viewAnnouncements';
import { WidgetView } from './widgetView';

/** Draws all records of the widget with one template, each time that they are loaded. */
export abstract class RecordsView<Row extends StoreRecord = StoreRecord> extends WidgetView {
  declare store: Store;
  /** The records on the screen, as the template got them. */
  declare records: Row[];
  declare private source: TemplateRecords<Row>;

  override initialize(): void {
    super.initialize();
    this.records = [];
    this.source = new TemplateRecords<Row>(this, {
      templateAddress: () => this.templateAddress(),
      insert: (markup, records) => this.insert(markup, records),
    });
  }

  protected override start(): void {
    this.refresh();
  }

  refresh(): void {
    this.source.load();
  }

  protected abstract templateAddress(): TemplateAddress;

  /** A view may complete its markup here, before the drawing is announced. */
  protected complete(finish: () => void): void {
    finish();
  }

  private insert(markup: string, records: Row[]): void {
    this.records = records;
    // jQuery's `html` would run the scripts in the markup.
    $(this.elem).empty().prop('innerHTML', markup);
    keepChoicesApart(this, this.elem);
    this.complete(() => announceDrawing(this, { isLastRecord: true, recordIndex: 0 }));
  }
}
