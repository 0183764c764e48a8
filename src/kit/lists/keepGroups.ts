/** A group of a list as it is drawn now. */
export interface DrawnGroup {
  /** The titles of the group and of those around it, which name it in any drawing of the list. */
  path: string;
  isOpen(): boolean;
  toggle(): void;
}

/**
 * Notes which groups are open. The returned function is called when the list has been drawn anew, and leaves each group
 * as open or closed as the user had it.
 */
export function keepGroups(drawnGroups: () => DrawnGroup[]): () => void {
  const states = new Map(drawnGroups().map((group) => [group.path, group.isOpen()]));
  return () => {
    if (states.size === 0) return;
    for (const group of drawnGroups()) {
      const wasOpen = states.get(group.path);
      if (wasOpen !== undefined && wasOpen !== group.isOpen()) group.toggle();
    }
  };
}
