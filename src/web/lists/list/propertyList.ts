import type { StoreRecord } from '#core/store/storeRecord';
import { frameworkText } from '#core/texts/frameworkText';
import { element } from '#kit/document/element';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { cellContent } from '../table/tableCells';
import { columnWithId, type TableColumn, tableColumn } from '../table/tableColumns';

/** A list of properties has two columns. The user can't sort by them. */
export const propertyColumns = (md: WidgetMetadata): TableColumn[] =>
  Object.entries({ PARTICULARS: 'Particulars', VALUE: 'Value' }).map(([id, title]) => ({
    ...tableColumn(md, { FLD_COLUMN_ID: id }),
    title: frameworkText(`LBL_${id}`, title),
  }));

/** Each record names a column, and has a value of it. */
export const propertyCells =
  (md: WidgetMetadata) =>
  ({ PARTICULARS, VALUE }: StoreRecord, position: number): HTMLElement[] => {
    const id = String(PARTICULARS ?? '');
    const column = columnWithId(md, id);
    return [
      element('th', { scope: 'row', record_curr: position }, column.title),
      element(
        'td',
        { record_curr: position, column_id: 'VALUE' },
        cellContent(column, { [id]: VALUE }),
      ),
    ];
  };
