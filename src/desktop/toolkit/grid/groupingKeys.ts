import { sideStep } from '../keys/moveFocus';
import type { Grouping } from './grouping';
import type { RowGroup } from './groupingRows';
import type { TableView } from './tableView';

const lastRow = ({ first, records }: RowGroup): number => first + records.length - 1;

/**
 * Moves the focus with the arrows over the lines of the groups, and past the rows of closed ones. On such a line the
 * side arrows and Enter open and close the group, and the space bar selects its rows. Returns false when it has used
 * the key.
 */
export function useGroupKey(
  grouping: Grouping,
  view: TableView,
  event: KeyboardEvent,
): false | undefined {
  const { groups } = grouping.rows;
  const { key, ctrlKey, altKey, metaKey, shiftKey } = event;
  const target = event.target as HTMLElement;
  if (altKey || metaKey || !target.matches('tr, td')) return undefined;
  const down = Number(key === 'ArrowDown') - Number(key === 'ArrowUp');

  const focusGroup = (group: RowGroup) => view.focus.focus(group.header.line);

  /** As in any grid, the selection follows the focus unless Ctrl is held. */
  function focusRow(row: number): void {
    if (!ctrlKey) view.grid.getSelectionModel().selectRow(row);
    view.focusRow(row);
  }

  function leaveGroup(index: number): void {
    const group = groups[index] as RowGroup;
    const next = groups[index + down];
    if (down > 0 && grouping.isOpen(group)) focusRow(group.first);
    else if (down < 0 && !next) view.focus.leaveRows();
    else if (down < 0 && next && grouping.isOpen(next)) focusRow(lastRow(next));
    else if (next) focusGroup(next);
  }

  function useLineKey(index: number): boolean {
    const group = groups[index] as RowGroup;
    const side = sideStep(event);
    if (down) leaveGroup(index);
    else if (side) grouping.toggle(group, side > 0);
    else if (key === 'Enter') grouping.toggle(group);
    else if (key === ' ') grouping.toggleSelection(group);
    else return false;
    return true;
  }

  /** From the first or last row of a group, moves the focus to the line of this group or of the next. */
  function leaveRow(row: number): boolean {
    const index = groups.findIndex((group) => row >= group.first && row <= lastRow(group));
    const group = groups[index];
    // A range of rows goes on across the groups.
    if (!group || !down || shiftKey || row !== (down < 0 ? group.first : lastRow(group))) {
      return false;
    }
    const next = down < 0 ? group : groups[index + 1];
    if (next) focusGroup(next);
    return next !== undefined;
  }

  const line = groups.findIndex(({ header }) => header.line === target);
  const row = view.rowOf(target);
  const isUsed = line >= 0 ? useLineKey(line) : row !== false && leaveRow(row);
  if (!isUsed) return undefined;
  event.preventDefault();
  return false;
}
