import type { Point } from '#kit/document/gestures/followPointer';

/** Where the pointer is during a drag. */
export interface PointerPosition {
  element: Element;
  point: Point;
  event: MouseEvent | TouchEvent;
}

export interface DropHandlers<Data> {
  /** Returns a class for the dragged element, or false where it can't be dropped. */
  over(data: Data, position: PointerPosition): string | false;
  /** The pointer has left the target, or the drag is over. */
  out(): void;
  /** Returns false to refuse. */
  drop(data: Data, position: PointerPosition): boolean;
}

export interface DropTarget extends DropHandlers<unknown> {
  element: Element;
  groups: string[];
}

const targets = new Set<DropTarget>();

/** Takes what is dragged from sources of one of the groups. The returned function removes the target. */
export function dropTarget<Data>(
  element: Element,
  groups: string[],
  handlers: DropHandlers<Data>,
): () => void {
  // All sources and targets of a group agree on the type of the data.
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
