import { Observable } from '#core/events/observable';
import { publish } from '#core/registries/publish';

/** Business code keeps what belongs to a place of an application layout here. */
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
