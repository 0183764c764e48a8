import { CommManager } from '#core/bus/commManager';
import { Observable } from '#core/events/observable';
import { publish } from '#core/registries/publish';
import { isFunction } from '#core/values/kinds';
import { announcements } from '#kit/views/viewAnnouncements';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import type { Widget } from '../widget';

declare global {
  interface VqRoot {
    listview: { listviewrenderermap: WidgetFactory };
  }
}

interface WidgetClasses {
  single: new (entry: WidgetEntry) => Widget;
  container: new (settings: { compId: string }) => Widget;
}

const classes = {} as WidgetClasses;

/**
 * Registers a class that the factory makes. The factory can't import it, since the containers among them import the
 * factory.
 */
export function registerWidgetClass<Kind extends keyof WidgetClasses>(
  kind: Kind,
  widgetClass: WidgetClasses[Kind],
): void {
  classes[kind] = widgetClass;
}

/** Makes the widgets of the desktop, and raises "workspaceready" when all widgets of a new workspace have loaded. */
export class WidgetFactory extends Observable {
  /** The ids of all widgets of a container, which it adds before it builds the first one. */
  declare renderedWidgets: string[];
  declare loadedWidgets: string[];

  override construct(): void {
    super.construct();
    this.forgetWidgets();
  }

  getWidget(entry: WidgetEntry): Widget {
    if (entry.CONTAINER_FLAG === 'Y') return new classes.container({ compId: entry.WIDGET_ID });
    return new classes.single(entry);
  }

  /** Scripts may add a builder of their own to this object, under the id of a widget. */
  getInstance(widgetId?: string): Widget | undefined {
    if (!widgetId) return undefined;
    const build = Object.hasOwn(this, widgetId) && Reflect.get(this, widgetId);
    return isFunction(build) ? (build() as Widget) : this.getWidget({ WIDGET_ID: widgetId });
  }

  /** Counts a widget as loaded. One that can't be built counts, too. */
  setLoadedWidget(widgetId?: string): void {
    announcements.raiseEvent('firstdrawing');
    const { renderedWidgets, loadedWidgets } = this;
    if (!widgetId || !renderedWidgets.includes(widgetId)) return;
    loadedWidgets.push(widgetId);
    if (!renderedWidgets.every((id) => loadedWidgets.includes(id))) return;
    this.raiseEvent('workspaceready', this);
    this.forgetWidgets();
  }

  /** Without this, widgets that the last workspace never loaded would keep the next one from being ready. */
  forgetWidgets(): void {
    this.renderedWidgets = [];
    this.loadedWidgets = [];
  }
}

export const widgetFactory = new WidgetFactory();

CommManager.registerHandler('onWorkspaceSwitch', 'widgetFactory', undefined, () =>
  widgetFactory.forgetWidgets(),
);

publish('vq.listview.listviewrenderermap', widgetFactory);
