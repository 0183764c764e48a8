/*
 * Describes columns from their boxes and decides, by the contents of the active tab, which boxes
 * can still be dragged.
 */
import { type Configuration, containerIds, type PlacedColumn } from '../configuration';
import { panelOf, partOf } from '../elements';

export const boxClass = 'chartCustomizeTool-columnList';

export const columnOf = ({ id, textContent }: HTMLElement): PlacedColumn => ({
  id,
  displayNameKey: textContent,
});

export function isPlaced(config: Configuration, columnId: string): boolean {
  const { containerId, draggedColumns } = config;
  // The filter and axis tabs answer from their id lists, the pivot from the rows now in its
  // container.
  if (containerId !== containerIds.pivot) return draggedColumns[containerId].includes(columnId);
  return partOf(config, containerId).find(`[data-id="${CSS.escape(columnId)}"]`).length > 0;
}

/** Lets the user drag only the boxes that the active tab doesn't have yet. */
export function markBoxes(config: Configuration): void {
  for (const box of panelOf(config).find(`.${boxClass}`)) box.draggable = !isPlaced(config, box.id);
}
