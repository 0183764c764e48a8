import { LOGGER } from '#core/log/logger';
import { isObject } from '#core/values/kinds';
import { loadRecord, type Origin, type RecordSource } from '#metadata/cache/recordLoader';
import { prefetchModules } from '#metadata/moduleLoading/prefetch';
import { type Version, WidgetMetadata } from './widgetMetadata';

/** An unusable record is not kept. */
export type WidgetMemory = Map<string, WidgetMetadata | undefined>;

export type WidgetSource = Pick<
  RecordSource<WidgetMetadata | undefined>,
  'type' | 'memory' | 'waits' | 'request' | 'errors'
>;

function wrap(record: unknown, widgetId: string, version: Version): WidgetMetadata | undefined {
  if (!isObject(record)) return undefined;
  const metadata = new WidgetMetadata(record);
  metadata.WIDGET_ID = widgetId;
  metadata.setVersionNo(version);
  return metadata;
}

/** Whoever gets the metadata asks for these modules next. */
function prefetchView(metadata: WidgetMetadata): void {
  const layout = metadata.md.MULTI_WIDGET_MD?.LAYOUT;
  prefetchModules([layout ? `MULTIAPP_${layout}_VIEW` : `${metadata.getViewType()}_VIEW`]);
}

/** Without metadata nothing is handed over, and the widget stays empty. */
export function loadWidget(
  widgetId: string,
  version: Version,
  source: WidgetSource,
  handle: (metadata: WidgetMetadata, origin: Origin) => void,
): void {
  const reportMissing = () => LOGGER.error(`There is no metadata for the widget ${widgetId}`);
  loadRecord<WidgetMetadata | undefined>(
    {
      ...source,
      id: widgetId,
      whileWaiting: (metadata) => metadata && prefetchView(metadata),
      take: (answer) => answer.response?.value,
      make: (record) => wrap(record, widgetId, version),
    },
    (metadata, origin) => (metadata ? handle(metadata, origin) : reportMissing()),
    reportMissing,
  );
}
