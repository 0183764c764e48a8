import type { Owner } from '#core/components/lifetime';
import { type AppDockItem, VCDM } from '#workspace/dock/dockModel';

/** Shows the widgets that the user has closed. */
export interface WidgetDock extends Pick<Owner, 'own'> {
  widgetDocked(entry: AppDockItem): void;
  widgetUnDocked(itemId: string): void;
  clearDock(): void;
}

/** Tells a dock of what comes and goes, until it ends. */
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

/** Calls back whenever something has come or gone, until the owner ends. */
export function onDockChange(owner: Pick<Owner, 'own'>, callback: () => void): void {
  followDockModel({
    own: (cleanUp) => owner.own(cleanUp),
    widgetDocked: callback,
    widgetUnDocked: callback,
    clearDock: callback,
  });
}
