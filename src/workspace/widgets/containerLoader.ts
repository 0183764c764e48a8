import { LOGGER } from '#core/log/logger';
import { isEmpty } from '#core/values/kinds';
import { loadWidget, type WidgetSource } from './widgetLoader';
import type { Version, WidgetMetadata } from './widgetMetadata';

const prefetchWait = 200;

type Prefetch = (childId: string) => void;

/**
 * After an answer of the server, the children are loaded too, so that they are there when they are
 * drawn.
 */
export function loadContainer(
  widgetId: string,
  version: Version,
  source: Omit<WidgetSource, 'type'>,
  handle: (metadata: WidgetMetadata) => void,
  prefetch: Prefetch,
): void {
  loadWidget(widgetId, version, { type: 'MULTI_WIDGET', ...source }, (metadata, origin) => {
    if (origin === 'server') setTimeout(prefetchChildren, prefetchWait, metadata, prefetch);
    handle(metadata);
  });
}

/** A child that is a container itself has no view to load. */
function prefetchChildren({ md }: WidgetMetadata, prefetch: Prefetch): void {
  try {
    for (const { WIDGET_ID, CONTAINER_FLAG } of md.CHILD_WIDGETS || []) {
      if (!isEmpty(WIDGET_ID) && CONTAINER_FLAG !== 'Y') prefetch(WIDGET_ID);
    }
  } catch (error) {
    LOGGER.error('Error while storing Multi Widget child Widget Metadata  cache', error);
  }
}
