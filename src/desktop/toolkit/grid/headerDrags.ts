import { id } from '#core/values/ids';
import { type Drag, followPointer } from '#kit/document/gestures/followPointer';
import type { Emitter } from '../base/emitter';
import { isMirrored } from '../base/isMirrored';
import { dragSource } from '../dragging/dragSource';
import { type DropPlace, dropTarget } from '../dragging/dropTarget';
import type { ColumnGroup } from './columnGroups';
import { edgeClass, type GridHeader } from './gridHeader';
import type { Grid } from './gridTypes';

type Side = 'before' | 'after';

interface WidthSteps {
  /** Shows a width for the moment. */
  preview(column: number, width: number): void;
  resize(column: number, width: number): void;
}

interface MoveSteps {
  move(from: number, to: number): void;
}

/** Returns the side of a header on which a dragged one would come to stand. */
function sideAt(cell: HTMLElement, { point }: DropPlace): Side {
  const { left, width } = cell.getBoundingClientRect();
  const isRightHalf = point.left - scrollX >= left + width / 2;
  return isRightHalf === isMirrored(cell) ? 'before' : 'after';
}

/** Returns the place of a header that leaves one place for a side of another one. */
export function placeAfterMove(from: number, target: number, side: Side): number {
  const place = side === 'after' ? target + 1 : target;
  return from < place ? place - 1 : place;
}

/** The user changes the width of a column by dragging the end of its header. */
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
      column = header.columnOf(target as Element);
      first = grid.getColumnModel().getWidth(column);
      width = first;
      origin = left;
      sign = isMirrored(header.element) ? -1 : 1;
    },
    move({ left }) {
      width = Math.round(first + (left - origin) * sign);
      steps.preview(column, width);
    },
    end() {
      if (width !== first) steps.resize(column, width);
    },
    cancel: () => steps.preview(column, first),
  };
  // With a threshold, the end of a drag is no click, which would sort the rows.
  owner.own(followPointer(header.element, `.${edgeClass}`, drag, { threshold: 1 }));
}

/** The user drags a header to another place, with all columns below it. A line shows where it would stand. */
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
  const groupAt = (place: number) => grid.getColumnModel().getGroups()[place];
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
  /** Returns the header that takes the dragged one, if there is one at the place. */
  const targetAt = (from: number, { element }: DropPlace): number => {
    const target = header.groupOf(element);
    const group = groupAt(target);
    const isTaken = group && !isFast(group) && !group.columns.some(({ fixed }) => fixed);
    return isTaken && target !== from ? target : -1;
  };
  owner.own(dragSource(header.element, group, start));
  owner.own(
    dropTarget<number>(header.element, group, {
      over(from, place) {
        const cell = header.groupCellOf(targetAt(from, place));
        mark(cell, cell && sideAt(cell, place));
        return cell ? 'vq-carried-taken' : false;
      },
      out: () => mark(),
      drop(from, place) {
        const target = targetAt(from, place);
        const cell = header.groupCellOf(target);
        if (!cell) return false;
        steps.move(from, placeAfterMove(from, target, sideAt(cell, place)));
        return true;
      },
    }),
  );
}
