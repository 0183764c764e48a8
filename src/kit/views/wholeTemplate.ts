import { VWEC } from '#core/registries/widgetEvents';
import { toListValue } from '#core/store/listAnswer';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import type { WidgetOwner } from '#workspace/contract/widgetApp';
import type { TemplatePlace } from './templateConfig';

interface Drawing<Row> extends TemplatePlace {
  records: Row[];
  additionalData?: Fields;
}

/** Draws all records through one template, and calls back with the markup and the records that it got. */
export function drawWholeTemplate<Row extends StoreRecord>(
  owner: WidgetOwner,
  { file, basePath, records, additionalData }: Drawing<Row>,
  place: (markup: string, records: Row[]) => void,
): void {
  const resp = { records, ...toListValue({ records, additionalData }) };
  // Business code may put another template or other records into this.
  const changeable = { config: { file, basePath, resp } };
  owner.raiseEvent(VWEC.BEFORE_TEMPLATE_LOAD, changeable);
  const { config } = changeable;
  vq.templateManager
    .createTemplate(config.file, config.resp, config.basePath)
    .getTemplate((markup: string) => place(markup, config.resp.records));
}

/** A template that had to be fetched may come after that of newer records, and is passed over then. */
export class DrawingOrder {
  private begun = 0;
  private shown = 0;

  /** Returns a test of whether the drawing that begins now may still be shown. */
  begin(): () => boolean {
    this.begun += 1;
    const number = this.begun;
    return () => {
      if (number < this.shown) return false;
      this.shown = number;
      return true;
    };
  }
}
