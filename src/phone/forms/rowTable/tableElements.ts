/*
 * Creates the elements of a table and its rows, but attaches no listeners. Both exported functions
 * return the outer element together with the inner one that the caller fills: rows go into `body`,
 * fields into `fields`. `RowTable` recognises the buttons by their ids, so a changed suffix here
 * must change there as well.
 */
import { frameworkText } from '#core/texts/frameworkText';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { columnWidth } from '#forms/layout/columns';
import { columnLabelOf, type TableSettings } from '#forms/rows/tableSettings';
import { DocumentLayer } from '#kit/document/elements/layer';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';

/** The labels and the fields below them have the same share of the width. */
const fieldShare = 'col-lg-10 col-md-10 col-sm-9 col-xs-12';

/**
 * The attributes come after the default `div`, so an `eleType` among them wins. Strings are
 * appended as text, not as markup.
 */
function box(attributes: Record<string, unknown>, ...children: (Node | string)[]): HTMLElement {
  const element = new DocumentLayer({ eleType: 'div', ...attributes }).getLayer();
  element.append(...children);
  return element;
}

function button(itemId: string, text: string, ...classes: string[]): HTMLElement {
  const look = ['btn', 'btn-default', ...classes].join(' ');
  // Without the type `button`, a tap would submit the `form` element around the table.
  return box({ eleType: 'button', type: 'button', class: look, 'data-item-id': itemId }, text);
}

function labelCell(column: ItemConfig, width: number): HTMLElement {
  const html = cleanMarkup(columnLabelOf(column));
  // The grid span and the class below use the same number, so a width of 3 gives `span 3` and
  // `col-lg-3`.
  const style = { gridColumn: `span ${width}` };
  const text = box({ eleType: 'span', class: 'col-sm-12', html });
  return box({ class: `col-lg-${width}`, 'data-label-id': column.itemId, style }, text);
}

/** Creates the table with its header, and returns the empty element for the rows as well. */
export function createTable(id: string, { columns, totalColumns, allowsAdding }: TableSettings) {
  const area = (name: string, classes: string, ...children: Node[]) =>
    box({ class: classes, 'data-item-id': `${id}_${name}` }, ...children);
  // The width depends only on the total number of columns, so all labels are equally wide.
  const labels = columns.map((column) => labelCell(column, columnWidth(totalColumns)));
  const header = area(
    'labelBody',
    'col-lg-12 col-xs-12 multiform-labelBody',
    area('labelWrapper', fieldShare, box({ class: 'row' }, ...labels)),
  );
  // If adding is not allowed, the button is left out, and the listener for it simply finds no
  // target.
  if (allowsAdding)
    header.append(button(`${id}_add_btn`, frameworkText('LBL_ADD_NEXT', 'Add Next')));
  const body = area('body', 'col-lg-12 col-xs-12 multiform-body');
  const foot = area('btn', 'col-lg-12 col-xs-12');
  return { element: area('wrapper', 'multiform-table', header, body, foot), body };
}

/** Creates a row with its buttons, and returns the empty element for its fields as well. */
export function createRow(id: string, { allowsRemoving }: TableSettings) {
  const fields = box({ class: fieldShare });
  const buttons = box({ class: 'col-lg-2 col-md-2 col-sm-3 col-xs-12 btnsmultifrm' });
  if (allowsRemoving)
    buttons.append(
      button(`${id}_rmv_btn`, frameworkText('LBL_REMOVE', 'Remove'), 'btn-rmv-multifrm'),
    );
  buttons.append(button(`${id}_mre_btn`, frameworkText('LBL_MORE', 'More'), 'btn-mre-multifrm'));
  // Every row of a table has the same name and the same button ids, so an id alone does not tell
  // which row was tapped. `DrawnRow.number` later adds the row's own id and index.
  const marks = { class: 'multiform multiform-row', name: id, 'data-multiform': 'true' };
  return { element: box(marks, fields, buttons), fields };
}
