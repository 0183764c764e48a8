/*
 * Answers how to draw a widget and which records it shows. Both functions look the widget up by
 * its id in the marketplace.
 */
import type { Marketplace } from '../marketplace';
import { selectRecords } from '../orders';
import type { Fields } from '../request';
import { header, listAnswer } from './envelopes';
import { groupedRecords } from './groups';
import { viewsSavedFor } from './savedViews';

export function widgetMetadata({ WIDGET_ID = '' }: Fields, marketplace: Marketplace) {
  const metadata = marketplace.widgets.get(WIDGET_ID)?.metadata;
  // Metadata without a list of views goes out as it is, and an unknown widget gives undefined.
  if (!metadata || !('VIEWS_LIST' in metadata)) {
    return metadata && { ...header, response: { value: metadata } };
  }
  // Builds a new list, so that saved views do not pile up in the widget's shared metadata.
  const VIEWS_LIST = [...metadata.VIEWS_LIST, ...viewsSavedFor(WIDGET_ID, marketplace)];
  return { ...header, response: { value: { ...metadata, VIEWS_LIST } } };
}

export function listData(fields: Fields, { widgets, now }: Marketplace) {
  const widget = widgets.get(fields.WIDGET_ID ?? '') ?? { id: '' };
  const { records = [], additionalData } = widget;
  const all = typeof records === 'function' ? records(fields) : records;
  const isWhole = fields.DATA_REQ_TYPE !== undefined;
  const asked = isWhole ? { ...fields, start: '', limit: '' } : fields;
  const selection = selectRecords(all, asked, now());
  // Groups are formed from the selected records only, while the total still comes from the
  // selection.
  const groups = groupedRecords(fields, widget, selection.records);
  return listAnswer(groups ?? selection.records, selection.total, additionalData);
}
