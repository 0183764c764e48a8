interface LoadedStore {
  destroy(): void;
}

/**
 * Each load of a list has a store of its own. Only the newest load may answer, and the records on the
 * screen keep their store until it does.
 */
export class ListLoads<Store extends LoadedStore> {
  /** Holds the records on the screen. */
  shown?: Store;
  private next?: Store;

  get isRunning(): boolean {
    return this.next !== undefined;
  }

  begin(store: Store): void {
    this.next?.destroy();
    this.next = store;
  }

  /** A store may answer twice, first with local records. False for the second answer. */
  answer(store: Store): boolean {
    if (this.next !== store) return false;
    this.shown?.destroy();
    this.shown = store;
    this.next = undefined;
    return true;
  }

  /** False when the store has answered already, so that its records stay. */
  fail(store: Store): boolean {
    if (this.next !== store) return false;
    store.destroy();
    this.next = undefined;
    return true;
  }

  end(): void {
    this.next?.destroy();
    this.shown?.destroy();
  }
}
