import { Observable } from '#core/events/observable';
import { vq } from '#core/root';

declare global {
  interface VqRoot {
    applicationlayout: { container: { Register: RegionHandlers } };
  }
}

/** Business code keeps what belongs to a place of an application layout here. */
class RegionHandlers extends Observable {
  #handlers = new Map<string, unknown>();

  registerRegionHandler(layout: string, position: string, implementation: unknown): void {
    this.#handlers.set(`${layout}|${position}`, implementation);
  }

  getRegionHandler(layout: string, position: string): unknown {
    return this.#handlers.get(`${layout}|${position}`);
  }
}

vq.applicationlayout = { container: { Register: new RegionHandlers() } };
