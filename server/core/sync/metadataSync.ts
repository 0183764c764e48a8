import { dataDrivenOptions, type Form } from '../../builders/forms';
import type { Widget } from '../../builders/widgets';
import type { Context } from '../marketplace';
import { holderValues } from '../startUp/init';
import { textsScript } from '../startUp/texts';
import { header } from '../transport/envelopes';
import { marks } from '../transport/marks';
import type { Fields } from '../transport/request';
import { baseMetadata } from './baseMetadata';
import { withShortKeys } from './shortKeys';

/** An entry holds the records of one type of metadata. */
export interface SyncEntry {
  type: string;
  data: { id: string; value: unknown; [more: string]: unknown }[];
}

export interface Synced {
  /** In which syncs the record is sent. By default that is the first one. */
  sync?: 'first' | 'always' | 'never';
}

/** Makes an entry of one record. */
export const syncEntry = (type: string, value: unknown, id = type): SyncEntry => ({
  type,
  data: [{ id, value }],
});

/** The options of data-driven items are sent apart from the definition, so that the app has them without a network. */
function formRecord(form: Form, context: Context) {
  const additionalData = dataDrivenOptions(form, {}, context);
  const hasOptions = Object.keys(additionalData).length > 0;
  return {
    id: form.id,
    value: JSON.stringify([withShortKeys(form.definition)]),
    ...(hasOptions && { addData: JSON.stringify(withShortKeys({ additionalData })) }),
  };
}

const viewRecords = ({ id, metadata }: Widget) =>
  metadata && 'VIEW_MD' in metadata ? [{ id, value: JSON.stringify(metadata) }] : [];

/** A container is sent with the base metadata of its children. */
function containerRecords({ id, metadata }: Widget, { widgets }: Context) {
  if (!metadata || !('CHILD_WIDGETS' in metadata)) return [];
  const data = metadata.CHILD_WIDGETS.map(({ WIDGET_ID }) => ({
    id: WIDGET_ID,
    value: baseMetadata(widgets.get(WIDGET_ID)),
  }));
  return [{ id, value: metadata, child_widget_md: { type: 'WIDGET_MD', data } }];
}

/** Returns the items that this sync sends. */
const dueItems = <Item extends Synced>(items: Map<string, Item>, isFirst: boolean): Item[] =>
  [...items.values()].filter(
    ({ sync = 'first' }) => sync === 'always' || (isFirst && sync === 'first'),
  );

function screenEntries(context: Context, isFirst: boolean): SyncEntry[] {
  const widgets = dueItems(context.widgets, isFirst);
  const forms = dueItems(context.forms, isFirst);
  const containers = dueItems(context.formContainers, isFirst);
  const formContainers = containers.map(({ id, definition }) => ({
    id,
    value: { [id]: definition },
  }));
  return [
    { type: 'FORM_CONTAINER', data: formContainers },
    { type: 'FORM', data: forms.map((form) => formRecord(form, context)) },
    { type: 'WIDGET', data: widgets.flatMap(viewRecords) },
    { type: 'MULTI_WIDGET', data: widgets.flatMap((one) => containerRecords(one, context)) },
  ].filter(({ data }) => data.length > 0);
}

/** The first sync sends everything that the start-up scripts contain, and each later one only the currencies. */
function startUpEntries(context: Context, isFirst: boolean): SyncEntry[] {
  const { APP_, ...holders } = holderValues(context);
  if (!isFirst) return [syncEntry('GLOBAL_CURRENCY', holders.GLOBAL_CURRENCY)];
  return [
    ...Object.entries(holders).map(([type, value]) => syncEntry(type, value)),
    syncEntry('APP_', APP_, 'APP_CONTAINER'),
    syncEntry('PREFERENCES', { LAYOUT: context.settings.setApplicaionLayout }),
    syncEntry('JSRBL', textsScript(context)),
  ];
}

/** Answers the sync with the features' declarations for the user. */
export function metadataSync({ SYNC_TIME }: Fields, context: Context) {
  const isFirst = !SYNC_TIME;
  const METADATA = [
    ...screenEntries(context, isFirst),
    ...startUpEntries(context, isFirst),
    ...context.features.flatMap(({ syncEntries }) => syncEntries?.(context, isFirst) ?? []),
  ];
  return { response: { value: { METADATA, SYNC_TIME: marks.now } }, ...header };
}
