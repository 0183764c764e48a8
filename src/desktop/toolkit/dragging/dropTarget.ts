import type { Point } from '#kit/document/gestures/followPointer';

/** Describes where the pointer is during a drag. */
export interface DropPlace {
  element: Element;
  point: Point;
  event: MouseEvent | TouchEvent;
}

export interface DropHandlers<Data> {
  /** Returns a class for what the user carries, or false where it can't be dropped. */
  over(data: Data, place: DropPlace): string | false;
  /** The pointer has left the target, or the drag is over. */
  out(): void;
  /** Returns false to refuse. */
  drop(data: Data, place: DropPlace): boolean;
}

export interface DropTarget extends DropHandlers<unknown> {
  element: Element;
  groups: string[];
}

const targets = new Set<DropTarget>();

/** Takes what is dragged from sources of one of the groups. The returned function ends this. */
export function dropTarget<Data>(
  element: Element,
  groups: string[],
  handlers: DropHandlers<Data>,
): () => void {
  // Who shares a group agrees on what is carried.
  const target = { element, groups, ...(handlers as DropHandlers<unknown>) };
  targets.add(target);
  return () => targets.delete(target);
}

/** Returns the innermost target around an element that takes one of the groups. */
export function findTarget(element: Element | null, groups: string[]): DropTarget | undefined {
  if (!element) return undefined;
  const found = [...targets].find(
    (target) => target.element === element && target.groups.some((group) => groups.includes(group)),
  );
  return found ?? findTarget(element.parentElement, groups);
}
