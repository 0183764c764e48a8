import type { Owner } from '#core/components/lifetime';
import { type AppDockItem, VCDM } from '#workspace/dock/dockModel';

/** A dock that shows the widgets that the user has closed. */
export interface WidgetDock extends Pick<Owner, 'own'> {
  widgetDocked(entry: AppDockItem): void;
  widgetUnDocked(itemId: string): void;
  clearDock(): void;
}

/** Adds and removes the icons of a dock until it ends, as widgets are closed and opened. */
export function followDockModel(dock: WidgetDock): void {
  const handlers = {
    appdocked: dock.widgetDocked,
    appundocked: dock.widgetUnDocked,
    removeall: dock.clearDock,
  };
  for (const [event, handler] of Object.entries(handlers)) {
    VCDM.on(event, handler, dock);
    dock.own(() => VCDM.purgeListeners(event, dock));
  }
}

/** Runs a callback whenever the dock's content has changed, until the owner ends. */
export function onDockChange(owner: Pick<Owner, 'own'>, callback: () => void): void {
  followDockModel({
    own: (cleanUp) => owner.own(cleanUp),
    widgetDocked: callback,
    widgetUnDocked: callback,
    clearDock: callback,
  });
}
