import { VWEC } from '#core/registries/widgetEvents';
import type { StoreRecord } from '#core/store/storeRecord';
import { isString } from '#core/values/kinds';
import { htmlEncode } from '#core/values/texts';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { keepChoicesApart } from '#kit/document/templates/templateForms';
import { cellAddress, readAddress } from '#kit/lists/cells';
import { compile, engine, type Template } from '#workspace/templates/engine';
import type { ListView, RowStore } from './listOwner';

/** A column whose metadata names a template for its cells. */
export interface TemplateColumn {
  COL_ID: string;
  TEMPLATE_CONFIG?: string;
}

interface ColumnDrawing {
  container: Element;
  column: TemplateColumn;
  rows: StoreRecord[];
  /** The same rows before a change. */
  previousRows?: StoreRecord[];
  listview: ListView;
  dataStore: RowStore;
}

/** A column keeps the template with which it was first drawn. */
function columnTemplate(template: string | Template, id: string, listview: ListView): Template {
  if (!isString(template)) return template;
  listview.compiledColTemplates ??= Object.create(null) as Record<string, Template>;
  listview.compiledColTemplates[id] ??= compile(template);
  return listview.compiledColTemplates[id];
}

/**
 * The check box of a row has the address of its first value. In a compact list, so do the labels.
 */
const cellsAt = (container: Element, address: string, isCompact?: boolean) =>
  container.querySelectorAll<HTMLElement>(
    `[data-item-data="${CSS.escape(address)}"]${isCompact ? '.vq-listview-val' : ':not(.vq-rowselection)'}`,
  );

/** Draws the cells of one column in all rows. */
export function drawColumn(template: string | Template, drawing: ColumnDrawing): void {
  const { container, column, rows, previousRows, listview } = drawing;
  const { COL_ID } = column;
  const draw = columnTemplate(template, COL_ID, listview);
  for (const [position, record] of rows.entries()) {
    const markup = draw({
      tplData: record[COL_ID],
      tplOldData: previousRows?.[position]?.[COL_ID],
      headerArray: column,
      record,
      // References in it would end its texts early, so it has to arrive letter by letter.
      recordstr: new engine.SafeString(htmlEncode(encodeURI(JSON.stringify(record)))),
    });
    const address = cellAddress(COL_ID, record.REC_CURR);
    for (const cell of cellsAt(container, address, listview.renderer?.compactView)) {
      fillCell(cell, markup, drawing);
    }
  }
}

function fillCell(cell: HTMLElement, markup: string, { listview, dataStore }: ColumnDrawing): void {
  const content = $('<div data-item-id="templateContainer"></div>').prop('innerHTML', markup);
  listen(pageOwner, content, 'change', 'input', ({ currentTarget: input }) => {
    const { columnId, rowIndex } = readAddress(cell.dataset.itemData);
    const isChoice = ['checkbox', 'radiobox'].includes(input.getAttribute('type'));
    if (isChoice && input.checked) input.dataset.checked = 'checked';
    else if (isChoice) delete input.dataset.checked;
    const value = isChoice ? content.html() : '';
    const row = dataStore.getRow(String(rowIndex));
    listview.viewConf.raiseEvent(VWEC.CELL_DATA_CHANGE, columnId, value, row);
  });
  $(cell).empty().append($('<div class="container-fluid"></div>').append(content));
  keepChoicesApart(listview, cell);
}
