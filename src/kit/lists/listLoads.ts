import type { FailedLoad } from '../widgets/failedLoad';

interface LoadedStore {
  destroy(): void;
}

/**
 * Gives each load of a list a store of its own. Only the newest load may answer, and the records on
 * the screen keep their store until it does.
 */
export class ListLoads<Store extends LoadedStore> {
  /** Holds the records on the screen. */
  shown?: Store;
  /** True until the last answer, which is the server's. */
  isRunning = false;
  private newest?: Store;

  constructor(private readonly failedLoad?: FailedLoad) {}

  begin(store: Store): void {
    if (this.newest !== this.shown) this.newest?.destroy();
    this.newest = store;
    this.isRunning = true;
  }

  /**
   * A store may answer twice, first with local records. Returns false if a newer load has begun
   * since.
   */
  answer(store: Store, isLast = true): boolean {
    if (this.newest !== store) return false;
    if (this.shown !== store) this.shown?.destroy();
    this.shown = store;
    this.isRunning = !isLast;
    this.failedLoad?.end();
    return true;
  }

  /**
   * Returns false if the list must not return to its old state, because its local records stay or a
   * newer load has begun since.
   */
  fail(store: Store): boolean {
    if (this.newest !== store) return false;
    this.isRunning = false;
    if (this.shown === store) return false;
    store.destroy();
    this.newest = this.shown;
    this.failedLoad?.tell();
    return true;
  }

  end(): void {
    if (this.newest !== this.shown) this.newest?.destroy();
    this.shown?.destroy();
  }
}
