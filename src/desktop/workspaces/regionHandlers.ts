import { Observable } from '#core/events/observable';
import { publish } from '#core/registries/publish';

/** Stores the handlers of business code for the regions of an application layout. */
export class RegionHandlers extends Observable {
  #handlers = new Map<string, unknown>();

  registerRegionHandler(layout: string, position: string, implementation: unknown): void {
    this.#handlers.set(`${layout}|${position}`, implementation);
  }

  getRegionHandler(layout: string, position: string): unknown {
    return this.#handlers.get(`${layout}|${position}`);
  }
}

publish('vq.applicationlayout.container.Register', new RegionHandlers());
