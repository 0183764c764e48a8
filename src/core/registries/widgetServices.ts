/*
 * Keeps one list of named services per widget, as the single entry that a registry holds under the
 * widget's id.
 */
import { holderOf } from './publish';
import { createRegistry } from './registry';

type Services = Record<string, unknown>;

declare global {
  var VWSH: typeof widgetServices;
  var wux_app_service_handler: { getInstance(): typeof widgetServices };
}

const services = createRegistry<[widgetId: string], Services, undefined>(
  (widgetId) => widgetId,
  () => undefined,
);

/** The services that a widget gets from its manager, by name. */
const widgetServices = {
  registerHandler(widgetId: string, name: string, service: unknown): void {
    // The first service creates the list and later ones extend the same object, so a list fetched
    // earlier shows them too.
    const list = services.getHandler(widgetId) ?? Object.create(null);
    list[name] = service;
    services.registerHandler(widgetId, list);
  },
  getServiceList: services.getHandler,
};

export { widgetServices as VWSH };

globalThis.wux_app_service_handler = holderOf(widgetServices);
globalThis.VWSH = widgetServices;
