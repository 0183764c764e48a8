import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { apply } from '#core/values/copy';
import { isEmpty } from '#core/values/kinds';
import { createWidgetManager, type WidgetManager, type WidgetWrapper } from './widgetManager';

declare global {
  interface VqRoot {
    widgets: typeof widgets;
  }
}

/** What a binding registers: a widget's app, its view, or an object with parts of both. */
export interface RendererObject {
  widgetId?: string;
  WGT_TITLE?: string;
}

interface Entry {
  widgetRendererObject: RendererObject;
  wrapperPanel: WidgetWrapper;
  widgetManager: WidgetManager;
}

let entries: Record<string, Entry> = Object.create(null);

const managerOf = (widgetId: string, wrapper: WidgetWrapper) =>
  createWidgetManager(widgetId, wrapper, () => entries[widgetId]?.wrapperPanel);

/** Wrappers read the widget's id from the renderer object, so it is set first. */
function registerWrapperPanel(widgetId: string, widgetRendererObject: RendererObject): void {
  const Wrapper = VLCR.getCmp({ COMP_TYPE: 'WIDGET_WRAPPER' });
  widgetRendererObject.widgetId = widgetId;
  const wrapperPanel = Wrapper ? new Wrapper(widgetRendererObject) : {};
  const widgetManager = managerOf(widgetId, wrapperPanel);
  entries[widgetId] = { widgetRendererObject, wrapperPanel, widgetManager };
}

/** The live widgets of the current workspace by id, whichever binding has drawn them. */
export const widgets = {
  setWidgetObject: registerWrapperPanel,

  /** With the flag, the caller gets a manager of its own. */
  getWidget(widgetId: string, forceReturn?: boolean): WidgetManager | undefined {
    const entry = entries[widgetId];
    if (entry && forceReturn === true) return managerOf(widgetId, entry.wrapperPanel);
    return entry?.widgetManager;
  },

  /** For bindings that build a widget from several components. */
  extendWidgetObject(widgetId: string, additionalData: object): void {
    const rendererObject = entries[widgetId]?.widgetRendererObject;
    if (!rendererObject || isEmpty(additionalData)) {
      LOGGER.info('Unable To Extend  The Widget. Widget ID Not Registered Yet');
      return;
    }
    registerWrapperPanel(widgetId, apply(rendererObject, additionalData));
  },

  hasWidgetObject: (widgetId: string): boolean => widgetId in entries,

  /** Returns a list with one record, which has the titles of all widgets by id. */
  listWidgets(): Record<string, string>[] {
    const titles = Object.entries(entries).map(([widgetId, { widgetRendererObject }]) => [
      widgetId,
      widgetRendererObject.WGT_TITLE || widgetId,
    ]);
    return [Object.fromEntries(titles)];
  },

  resetWidgetObject(): void {
    entries = Object.create(null);
  },
};

vq.widgets = widgets;
