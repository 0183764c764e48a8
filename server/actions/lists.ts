import type { Marketplace } from '../marketplace';
import { selectRecords } from '../orders';
import type { Fields } from '../request';
import { header, listAnswer } from './envelopes';

export function widgetMetadata({ WIDGET_ID = '' }: Fields, { widgets }: Marketplace) {
  const metadata = widgets.get(WIDGET_ID)?.metadata;
  return metadata && { ...header, response: { value: metadata } };
}

export function listData(fields: Fields, { widgets, now }: Marketplace) {
  const { records = [], additionalData } = widgets.get(fields.WIDGET_ID ?? '') ?? {};
  const all = typeof records === 'function' ? records(fields) : records;
  const selection = selectRecords(all, fields, now());
  return listAnswer(selection.records, selection.total, additionalData);
}
