import { LOGGER } from '#core/log/logger';
import { isEmpty } from '#core/values/kinds';
import { loadWidget, type WidgetSource } from './widgetLoader';
import type { Version, WidgetMetadata } from './widgetMetadata';
import type { ChildWidget } from './widgetRecords';

const prefetchWait = 200;

type Prefetch = (childId: string, child: ChildWidget) => void;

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

function prefetchChildren({ md }: WidgetMetadata, prefetch: Prefetch): void {
  try {
    for (const child of md.CHILD_WIDGETS || []) {
      if (!isEmpty(child.WIDGET_ID)) prefetch(child.WIDGET_ID, child);
    }
  } catch (error) {
    LOGGER.error('Error while storing Multi Widget child Widget Metadata  cache', error);
  }
}
