import { column, type WidgetParts, widget } from './widgets';

/** Builds a column by which the user can neither sort nor filter. */
export const plainColumn = (id: string, name = id, type = 'string', fields = {}) =>
  column(id, type, {
    FLD_COLUMN_DISPLAY_NAME_KEY: name,
    FLD_SORTABLE_IND: 'N',
    FLD_FILTER_ENABLE_IND: 'N',
    ...fields,
  });

/** Builds a list without tools. */
export const plainList = (
  id: string,
  columns: object[],
  records: WidgetParts['records'],
  view = {},
) =>
  widget(id, 'CLASSIC_GRID', {
    view: {
      VIEW_DISPLAY_NM: `LBL_${id}`,
      FLD_RECORDS_PER_PAGE: '10',
      FLD_TOOLS_LIST: '',
      FLD_COLUMN_LIST: columns,
      ...view,
    },
    records,
  });
