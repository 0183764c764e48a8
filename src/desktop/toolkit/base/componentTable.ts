import type { Component } from './component';

/** While a screen is drawn again, it may have two components of one id for a moment. The newest is the last. */
const live = new Map<string, Component[]>();

export function enterComponent(component: Component): void {
  live.set(component.id, [...(live.get(component.id) ?? []), component]);
}

export function leaveTable(component: Component): void {
  const rest = (live.get(component.id) ?? []).filter((other) => other !== component);
  if (rest.length) live.set(component.id, rest);
  else live.delete(component.id);
}

/** Returns the live component of this id. */
export const byId = (id: string): Component | undefined => live.get(id)?.at(-1);
