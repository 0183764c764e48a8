import type { Owner } from '#core/components/lifetime';
import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { preferences } from '#metadata/preferences/preferences';
import { loadContainer } from './containerLoader';
import { containerMetadataRequest, viewMetadataRequest } from './requests';
import { loadWidget, widgetMemory } from './widgetLoader';
import type { Version, WidgetMetadata } from './widgetMetadata';

export type MetadataHandler = (metadata: WidgetMetadata) => void;

/** Callers expect the handler to run asynchronously. */
const waits = { memory: 100, cache: 100 };

/** An error would stand over the next screen if the user has left the widget. Callers may pass any scope. */
const showsErrorTo = (scope: unknown) => (): boolean =>
  (scope as Partial<Owner> | undefined)?.hasEnded !== true;

/** Loads the metadata of widgets from memory, from the device or from the server. */
export const widgetModel = {
  getAppMetadata(
    widgetId: string,
    version: Version,
    handler: MetadataHandler,
    scope?: unknown,
    _autoLoad?: boolean,
    showsMask = true,
    showsErrors = true,
    handleMissing?: (isUnknown?: boolean) => void,
  ): void {
    const source = {
      type: 'WIDGET',
      memory: widgetMemory.widgets,
      waits,
      request: {
        ...viewMetadataRequest(widgetId),
        syncMode: showsMask,
        failureMessage: showsErrors,
        invokeFailure: showsErrorTo(scope),
      },
      errors: {
        read: 'Error while fetching Widget Metadata cached data',
        store: 'Error while storing Widget Metadata cache',
      },
      handleMissing,
    };
    loadWidget(widgetId, version, source, (metadata) => handler.call(scope, metadata));
  },

  getMultiWidMetadata(
    widgetId: string,
    version: Version,
    handler: MetadataHandler,
    scope?: unknown,
    autoLoad?: boolean,
    handleMissing?: (isUnknown?: boolean) => void,
  ): void {
    const language = preferences.getPrimaryLang() || 'en_US';
    const source = {
      memory: widgetMemory.containers,
      waits,
      request: {
        ...containerMetadataRequest(widgetId, version, language),
        invokeFailure: showsErrorTo(scope),
        beforeLoad() {
          if (autoLoad && scope) LOGGER.info('loader...', (scope as { elem?: unknown }).elem);
        },
      },
      errors: {
        read: 'Error while fetching Multi Widget Metadata cached data',
        store: 'Error while storing Multi Widget Metadata  cache',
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
};

/** The user has not opened the child yet, so there is no load mask, and a failure is not reported. */
export const prefetchChild = (childId: string): void =>
  widgetModel.getAppMetadata(childId, 1, () => {}, widgetModel, true, false, false);

publish('vq.core.app.model', widgetModel);
