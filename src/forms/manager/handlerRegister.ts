import type { Listener } from '#core/events/observable';

export interface HandlerEntry {
  event: string;
  /** Holds the item id, or the form id for an event of the whole form. */
  fieldName?: string;
  handler: Listener;
  mScope: unknown;
}

const keyOf = (event: string, fieldName?: string) => `${event}|${fieldName}`;

/** Holds one handler for each event and item. A later one replaces the earlier. */
export class HandlerRegister {
  entries: Record<string, HandlerEntry | undefined> = {};

  add(entry: HandlerEntry): void {
    this.entries[keyOf(entry.event, entry.fieldName)] = entry;
  }

  has(event: string, fieldName?: string): boolean {
    return keyOf(event, fieldName) in this.entries;
  }

  /** Returns the handler's result. What the handler throws reaches the caller. */
  run(event: string, fieldName: string | undefined, values: unknown[]): unknown {
    const entry = this.entries[keyOf(event, fieldName)];
    return entry?.handler.apply(entry.mScope, values);
  }

  clear(): void {
    this.entries = {};
  }
}
