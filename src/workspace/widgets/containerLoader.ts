import { LOGGER } from '#core/log/logger';
import { isEmpty } from '#core/values/kinds';
import { loadWidget, type WidgetSource } from './widgetLoader';
import type { Version, WidgetMetadata } from './widgetMetadata';

const prefetchWait = 200;

/** After an answer of the server the children are fetched too, so that they are there when they are drawn. */
export function loadContainer(
  widgetId: string,
  version: Version,
  source: Omit<WidgetSource, 'type'>,
  handle: (metadata: WidgetMetadata) => void,
  prefetch: (childId: string) => void,
): void {
  loadWidget(widgetId, version, { type: 'MULTI_WIDGET', ...source }, (metadata, origin) => {
    if (origin === 'server') setTimeout(prefetchChildren, prefetchWait, metadata, prefetch);
    handle(metadata);
  });
}

function prefetchChildren({ md }: WidgetMetadata, prefetch: (childId: string) => void): void {
  try {
    for (const { WIDGET_ID } of md.CHILD_WIDGETS || []) {
      if (!isEmpty(WIDGET_ID)) prefetch(WIDGET_ID);
    }
  } catch (error) {
    LOGGER.error('Error while storing Multi Widget child Widget Metadata  cache', error);
  }
}
