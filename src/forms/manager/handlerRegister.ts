import type { Listener } from '#core/events/observable';

export interface HandlerEntry {
  event: string;
  /** The item id. For an event of the whole form, it is the form id. */
  fieldName?: string;
  handler: Listener;
  mScope: unknown;
}

const keyOf = (event: string, fieldName?: string) => `${event}|${fieldName}`;

/** Holds one handler for each event and item. A later handler replaces the earlier one. */
export class HandlerRegister {
  entries: Record<string, HandlerEntry | undefined> = {};

  add(entry: HandlerEntry): void {
    this.entries[keyOf(entry.event, entry.fieldName)] = entry;
  }

  has(event: string, fieldName?: string): boolean {
    return keyOf(event, fieldName) in this.entries;
  }

  /** Returns the handler's result. Exceptions of the handler are not caught. */
  run(event: string, fieldName: string | undefined, values: unknown[]): unknown {
    const entry = this.entries[keyOf(event, fieldName)];
    return entry?.handler.apply(entry.mScope, values);
  }

  clear(): void {
    this.entries = {};
  }
}
