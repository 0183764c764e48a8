import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { toListValue } from '#core/store/listAnswer';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import type { WidgetOwner } from '#workspace/contract/widgetApp';
import type { TemplateAddress } from './templateConfig';

interface Drawing<Row> extends TemplateAddress {
  records: Row[];
  additionalData?: Fields;
}

/**
 * Draws all records with one template, and calls back with the markup and the records that the
 * template got.
 */
export function drawWholeTemplate<Row extends StoreRecord>(
  owner: WidgetOwner,
  { file, basePath, records, additionalData }: Drawing<Row>,
  insert: (markup: string, records: Row[]) => void,
): void {
  const resp = { records, ...toListValue({ records, additionalData }) };
  // Business code may replace the template or the records in this object.
  const changeable = { config: { file, basePath, resp } };
  owner.raiseEvent(VWEC.BEFORE_TEMPLATE_LOAD, changeable);
  const { config } = changeable;
  vq.templateManager
    .createTemplate(config.file, config.resp, config.basePath)
    .getTemplate((markup: string) => insert(markup, config.resp.records));
}

/**
 * A template that has to be loaded may arrive after newer records have been drawn. Its result is
 * then dropped.
 */
export class DrawingOrder {
  private begun = 0;
  private shown = 0;

  /** Returns a test for whether the drawing that begins now is still the newest. */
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
