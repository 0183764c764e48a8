import { publish } from '#core/registries/publish';
import { loadRecord, type Origin } from '#metadata/cache/recordLoader';
import { loadContainer } from './containerLoader';
import { type BaseMetadata, baseMetadataRequest, containerMetadataRequest } from './requests';
import { widgetMemory } from './widgetLoader';
import type { Version } from './widgetMetadata';
import { type MetadataHandler, prefetchChild } from './widgetModel';

/** Loads container widgets for the app loader. Metadata in memory is passed on synchronously. */
export const containerModel = {
  getMultiAppMetadata(
    widgetId: string,
    version: Version,
    handler: MetadataHandler,
    scope?: unknown,
    handleMissing?: (isUnknown?: boolean) => void,
  ): void {
    const source = {
      memory: widgetMemory.containersOfLoader,
      waits: { cache: 100 },
      request: containerMetadataRequest(widgetId, version, 'en_US'),
      errors: {
        read: 'Error while fetching Widget Metadata cached data',
        store: 'Error while storing Widget Metadata cache',
      },
      handleMissing,
    };
    loadContainer(
      widgetId,
      version,
      source,
      (metadata) => handler.call(scope, metadata),
      prefetchChild,
    );
  },

  /**
   * Loads the base metadata of a child. Without handlers, it only stores the metadata on the
   * device.
   */
  getMultiWidgetBaseMeta(
    widgetId: string,
    handle: (metadata: BaseMetadata, origin: Origin) => void = () => {},
    handleMissing?: () => void,
  ): void {
    const source = {
      type: 'WIDGET_MD',
      id: widgetId,
      request: { ...baseMetadataRequest(widgetId), syncMode: false, failureMessage: false },
      errors: {
        read: 'Error while fetching child Widget Metadata cached data',
        store: 'Error while storing child Widget Metadata cache',
      },
    };
    loadRecord<BaseMetadata>(source, handle, handleMissing);
  },
};

publish('vq.core.multiapp.model', containerModel);
