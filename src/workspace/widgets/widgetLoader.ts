import { LOGGER } from '#core/log/logger';
import { isObject } from '#core/values/kinds';
import { loadRecord, type Origin, type RecordSource } from '#metadata/cache/recordLoader';
import { canSaveViews } from '#metadata/cache/savedViews';
import { prefetchModules } from '#metadata/moduleLoading/prefetch';
import { type Version, WidgetMetadata } from './widgetMetadata';
import type { WidgetRecord } from './widgetRecords';

type WidgetMemory = Map<string, WidgetMetadata>;

/**
 * The metadata that has been loaded since the page opened, by widget id. Containers are stored
 * separately for each way of loading them.
 */
export const widgetMemory = {
  widgets: new Map() as WidgetMemory,
  containers: new Map() as WidgetMemory,
  containersOfLoader: new Map() as WidgetMemory,
};

export interface WidgetSource
  extends Pick<
    RecordSource<WidgetMetadata>,
    'type' | 'memory' | 'waits' | 'request' | 'send' | 'errors'
  > {
  /** Runs if the metadata cannot be loaded. With true, the server has none. */
  handleMissing?(isUnknown?: boolean): void;
}

function hasView(record: unknown, type: string): boolean {
  const view = type === 'MULTI_WIDGET' ? 'MULTI_WIDGET_MD' : 'VIEW_MD';
  return isObject(record) && isObject(record[view]);
}

function wrap(record: WidgetRecord, widgetId: string, version: Version): WidgetMetadata {
  const metadata = new WidgetMetadata(record);
  metadata.WIDGET_ID = widgetId;
  metadata.setVersionNo(version);
  return metadata;
}

/** The code that gets the metadata will need these modules next. */
function prefetchView(metadata: WidgetMetadata): void {
  const layout = metadata.md.MULTI_WIDGET_MD?.LAYOUT;
  prefetchModules([layout ? `MULTIAPP_${layout}_VIEW` : `${metadata.getViewType()}_VIEW`]);
}

/** Without metadata, the callback does not run, and the widget stays empty. */
export function loadWidget(
  widgetId: string,
  version: Version,
  source: WidgetSource,
  handle: (metadata: WidgetMetadata, origin: Origin) => void,
): void {
  const { handleMissing, ...recordSource } = source;
  loadRecord<WidgetMetadata>(
    {
      ...recordSource,
      id: widgetId,
      whileWaiting: prefetchView,
      take: (answer) => answer.response?.value,
      isUsable: (record) => hasView(record, source.type),
      isStorable: (record) => !canSaveViews((record as WidgetRecord).VIEW_MD),
      make: (record) => wrap(record as WidgetRecord, widgetId, version),
    },
    handle,
    (_answer, isUnknown) => {
      LOGGER.error(`There is no metadata for the widget ${widgetId}`);
      handleMissing?.(isUnknown);
    },
  );
}
