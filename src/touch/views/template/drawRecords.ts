import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { element } from '#kit/document/element';
import { keepChoicesApart } from '#kit/document/templates/templateForms';
import { rowColumns, rowTemplateData } from '#kit/views/rowTemplateData';
import { templateSettings } from '#kit/views/templateConfig';
import { drawWholeTemplate } from '#kit/views/wholeTemplate';
import { templates } from '#workspace/templates/engine';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { widgetOwner } from '../../widgets/multiView/widgetOwner';
import type { TemplateWidget } from './templateWidget';

type OnDrawn = (drawn: HTMLElement) => void;

/**
 * Returns true for a template that gets all records at once and arranges them itself. Any other draws rows of a
 * table.
 */
export const isWhole = (view: ViewMetadata): boolean =>
  view.FLD_VIEW_TYPE === 'TEMPLATE' || rowColumns(view).header.length === 0;

/** Calls back with the element that the template of a view makes of the records. */
export function drawRecords(
  view: TemplateWidget,
  records: StoreRecord[],
  additionalData: Fields | undefined,
  onDrawn: OnDrawn,
): void {
  if (!isWhole(view.md)) {
    drawRows(view, records, onDrawn);
    return;
  }
  const given = { ...templateSettings(view.md, 'jqm'), records, additionalData };
  drawWholeTemplate(widgetOwner(view.multiView), given, (markup) => {
    const content = element('div');
    content.innerHTML = markup;
    keepChoicesApart(view, content);
    onDrawn(content);
  });
}

function drawRows(view: TemplateWidget, records: StoreRecord[], onDrawn: OnDrawn): void {
  const { md } = view;
  const table = element('table', {
    id: `custom-tmp-${view.id}`,
    class: 'tbl-type-1',
    'data-item-id': 'vq-tpl-bodyContainer',
  });
  const fill = (markup: string) => {
    table.innerHTML = markup;
    keepChoicesApart(view, table);
    onDrawn(table);
  };
  const data = rowTemplateData(records, rowColumns(md));
  // Business code may change the data in place.
  view.raise(VWEC.BEFORE_TEMPLATE_LOAD, data, true);
  const known = templates[md.TEMPLATE_ID ?? ''];
  if (known) {
    fill(known(data));
    return;
  }
  const { file, basePath } = templateSettings(md, 'jqm');
  vq.templateManager.createTemplate(file, data, basePath).getTemplate(fill);
}
