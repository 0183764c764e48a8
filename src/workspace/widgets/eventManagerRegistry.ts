import { LOGGER } from '#core/log/logger';
import { vq } from '#core/root';
import { isEmpty, isValidDOMObject } from '#core/values/kinds';

declare global {
  interface VqCore {
    eventMgrRegistry: typeof eventManagerRegistry;
  }
}

interface EventManagerConfig {
  widgetId: string;
  widgetDOM: Element;
  /** The scope in which the widget's handlers run. */
  widgetScope?: unknown;
}

const entries = new Map<string, { widgetDOM: Element; scope: unknown }>();

/** Stores the element of each widget, and the scope of its handlers. */
export const eventManagerRegistry = {
  initialize({ widgetId, widgetDOM, widgetScope }: EventManagerConfig): void {
    const messages = [
      ...(isEmpty(widgetId) ? ['Error Wiget id Null'] : []),
      ...(isValidDOMObject(widgetDOM) ? [] : ['Error Wiget DOM Object']),
    ];
    if (messages.length) LOGGER.log('The Following Error Occured', messages);
    else entries.set(widgetId, { widgetDOM, scope: widgetScope });
  },
};

vq.core.eventMgrRegistry = eventManagerRegistry;
