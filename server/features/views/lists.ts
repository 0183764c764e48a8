import { viewOf } from '../../builders/widgets';
import type { Context } from '../../core/marketplace';
import { header, listAnswer } from '../../core/transport/envelopes';
import type { Fields } from '../../core/transport/request';
import { type ChartColumn, customize, readCustomization } from './customize';
import { groupedRecords } from './groups';
import { savedCustomization, viewsSavedFor } from './savedViews';
import { selectRecords } from './selectRecords';

export function widgetMetadata({ WIDGET_ID = '' }: Fields, context: Context) {
  const metadata = context.widgets.get(WIDGET_ID)?.metadata;
  if (!metadata || !('VIEWS_LIST' in metadata)) {
    return metadata && { ...header, response: { value: metadata } };
  }
  const VIEWS_LIST = [...metadata.VIEWS_LIST, ...viewsSavedFor(WIDGET_ID, context)];
  return { ...header, response: { value: { ...metadata, VIEWS_LIST } } };
}

export function listData(fields: Fields, context: Context) {
  const widget = context.widgets.get(fields.WIDGET_ID ?? '') ?? { id: '' };
  const { records = [], additionalData, isEntitled } = widget;
  if (isEntitled === false) return listAnswer([], 0, { ENTL_ERROR: 'Y' });
  const found = typeof records === 'function' ? records(fields, context) : records;
  const all = customize(found, [], savedCustomization(fields, context) ?? {});
  const isWhole = fields.DATA_REQ_TYPE !== undefined;
  const asked = isWhole ? { ...fields, start: '', limit: '' } : fields;
  const selection = selectRecords(all, asked, context.now(), widget.ownFilters);
  const beside = typeof additionalData === 'function' ? additionalData(fields) : additionalData;
  if (fields.CHART_ACTION_CODE === 'CUSTOMIZE') {
    const columns = (viewOf(widget)?.FLD_COLUMN_LIST ?? []) as ChartColumn[];
    const shown = customize(selection.records, columns, readCustomization(fields.ADDL_FILTERS));
    return listAnswer(shown, shown.length, beside);
  }
  const groups = groupedRecords(fields, widget, selection.records);
  return listAnswer(groups ?? selection.records, selection.total, beside);
}
