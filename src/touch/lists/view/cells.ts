import type { Owner } from '#core/components/lifetime';
import type { StoreRecord } from '#core/store/storeRecord';
import { element } from '#kit/document/element';
import { keepChoicesApart } from '#kit/document/templates/templateForms';
import { formatCell, isTicked } from '#kit/lists/cells';
import type { ColumnRecord } from '#kit/lists/columnRecords';
import { drawTemplate } from '#kit/views/drawTemplate';
import { templateAddress } from '#kit/views/templateConfig';

export interface CellSource {
  type?: string;
  value: unknown;
  column?: ColumnRecord;
  record: StoreRecord;
  /** The name of the template for the column's cells, or its markup. */
  template?: string;
}

const createTick = (isOn: boolean): HTMLElement =>
  Object.assign(element('input', { type: 'checkbox', disabled: true }), { checked: isOn });

/** Returns the content of a cell. If it comes from a template, the markup may be added a little later. */
export function createCell(owner: Owner, source: CellSource): Node | string {
  const { type, value, column, record, template } = source;
  if (template) {
    const cell = element('div');
    const { file, basePath } = templateAddress(template, 'jqm');
    const data = { tplData: value, headerArray: column, record };
    const fill = owner.whileAlive((markup: string) => {
      cell.innerHTML = markup;
      keepChoicesApart(owner, cell);
    });
    drawTemplate(file, data, fill, basePath);
    return cell;
  }
  if (type === 'boolcheck') return createTick(isTicked(value));
  return String(formatCell(type ?? '', value, column ?? {}, record) ?? '');
}
