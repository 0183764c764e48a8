import { id } from '#core/values/ids';
import { type Drag, followPointer } from '#kit/document/gestures/followPointer';
import type { Emitter } from '../base/emitter';
import { isMirrored } from '../base/isMirrored';
import { dragSource } from '../dragging/dragSource';
import { dropTarget, type PointerPosition } from '../dragging/dropTarget';
import type { ColumnGroup } from './columnGroups';
import { edgeClass, type GridHeader } from './gridHeader';
import type { Grid } from './gridTypes';

type Side = 'before' | 'after';

interface WidthSteps {
  /** Shows a width while the user drags. */
  preview(column: number, width: number): void;
  resize(column: number, width: number): void;
}

interface MoveSteps {
  move(from: number, to: number): void;
}

/** Returns the side of a header to which a dragged one would move. */
function sideAt(cell: HTMLElement, { point }: PointerPosition): Side {
  const { left, width } = cell.getBoundingClientRect();
  const isRightHalf = point.left - scrollX >= left + width / 2;
  return isRightHalf === isMirrored(cell) ? 'before' : 'after';
}

/** Returns the new index of a header that moves from one index to a side of another header. */
export function indexAfterMove(from: number, target: number, side: Side): number {
  const index = side === 'after' ? target + 1 : target;
  return from < index ? index - 1 : index;
}

/** Lets the user change the width of a column by dragging the line behind its header. */
export function resizeColumns(
  owner: Emitter,
  grid: Grid,
  header: GridHeader,
  steps: WidthSteps,
): void {
  let column = -1;
  let first = 0;
  let width = 0;
  let origin = 0;
  let sign = 1;
  const drag: Drag = {
    start({ left }, { target }) {
      column = header.columnOfEdge(target as Element);
      first = grid.getColumnModel().getWidth(column);
      width = first;
      origin = left;
      sign = isMirrored(header.element) ? -1 : 1;
    },
    move({ left }) {
      width = Math.round(first + (left - origin) * sign);
      if (column >= 0) steps.preview(column, width);
    },
    end() {
      if (column >= 0 && width !== first) steps.resize(column, width);
    },
    cancel() {
      if (column >= 0) steps.preview(column, first);
    },
  };
  // With a threshold, the end of a drag isn't a click, which would sort the rows.
  owner.own(followPointer(header.element, `.${edgeClass}`, drag, { threshold: 1 }));
}

/**
 * Lets the user drag a header to another position, with all columns below it. A line shows where it would be
 * inserted.
 */
export function moveColumns(
  owner: Emitter,
  grid: Grid,
  header: GridHeader,
  steps: MoveSteps,
): void {
  const group = [id()];
  let marked: HTMLElement | undefined;
  const mark = (cell?: HTMLElement, side?: Side) => {
    if (marked) delete marked.dataset.drop;
    marked = cell;
    if (cell && side) cell.dataset.drop = side;
  };
  const groupAt = (index: number) => grid.getColumnModel().getGroups()[index];
  const isFast = ({ columns }: ColumnGroup) => columns.some(({ moveable }) => moveable === false);
  const start = ({ target }: Event) => {
    const from = header.groupOf(target as Element);
    const group = groupAt(from);
    if (!group || isFast(group)) return undefined;
    const copy = document.createElement('div');
    copy.className = 'vq-carried-header';
    copy.textContent = group.header ?? '';
    return { data: from, copy };
  };
  /** Returns the index of the header that would take the dragged one, or -1. */
  const targetAt = (from: number, { element }: PointerPosition): number => {
    const target = header.groupOf(element);
    const group = groupAt(target);
    const isTaken = group && !isFast(group) && !group.columns.some(({ fixed }) => fixed);
    return isTaken && target !== from ? target : -1;
  };
  owner.own(dragSource(header.element, group, start));
  owner.own(
    dropTarget<number>(header.element, group, {
      over(from, position) {
        const cell = header.groupCellOf(targetAt(from, position));
        mark(cell, cell && sideAt(cell, position));
        return cell ? 'vq-carried-taken' : false;
      },
      out: () => mark(),
      drop(from, position) {
        const target = targetAt(from, position);
        const cell = header.groupCellOf(target);
        if (!cell) return false;
        steps.move(from, indexAfterMove(from, target, sideAt(cell, position)));
        return true;
      },
    }),
  );
}
