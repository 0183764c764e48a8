import { followPointer, type Point } from '#kit/document/gestures/followPointer';
import type { Emitter } from '../base/emitter';
import { isMirrored } from '../base/isMirrored';
import { sideStep } from '../keys/moveFocus';

/** The edge of a box that the user moves. A corner is the one at the end of the lower edge. */
export type Edge = 'start' | 'end' | 'top' | 'bottom' | 'corner';

/** For each edge, whether width and height grow when it moves towards the end of the line, and down. */
const growth: Record<Edge, [number, number]> = {
  start: [-1, 0],
  end: [1, 0],
  top: [0, -1],
  bottom: [0, 1],
  corner: [1, 1],
};

const keyStep = 10;

export interface EdgeMoves {
  start(): void;
  /** Runs at each move, with the pixels by which the box is wider and higher than at the start. */
  grow(width: number, height: number): void;
  end(): void;
  /** The user has cancelled the move, so the box gets its old size again. */
  cancel(): void;
}

/** Lets the user move an edge by its handle: with the pointer, or step by step with the arrows. */
export function followEdge(
  holder: Emitter,
  handle: HTMLElement,
  edge: Edge,
  moves: EdgeMoves,
): void {
  const [wider, higher] = growth[edge];
  let origin: Point;
  let sign = 1;
  const stop = followPointer(handle, null, {
    start(point) {
      origin = point;
      sign = isMirrored(handle) ? -1 : 1;
      moves.start();
    },
    move({ left, top }) {
      moves.grow((left - origin.left) * sign * wider, (top - origin.top) * higher);
    },
    end: () => moves.end(),
    cancel: () => moves.cancel(),
  });
  holder.own(stop);
  holder.listen(handle, 'keydown', (event) => {
    const across = sideStep(event) * wider;
    const down = (Number(event.key === 'ArrowDown') - Number(event.key === 'ArrowUp')) * higher;
    if (!across && !down) return;
    event.preventDefault();
    event.stopPropagation();
    moves.start();
    moves.grow(across * keyStep, down * keyStep);
    moves.end();
  });
}

/** Makes the element by which the user moves the edge. */
export function createEdgeHandle(edge: Edge, className: string, name: string): HTMLElement {
  const handle = document.createElement('div');
  handle.className = className;
  handle.dataset.edge = edge;
  handle.role = 'separator';
  handle.ariaLabel = name;
  handle.ariaOrientation = growth[edge][0] ? 'vertical' : 'horizontal';
  // The true size is written when the handle gets the focus, since measuring every box at the start would take long.
  handle.ariaValueNow = '0';
  handle.tabIndex = 0;
  return handle;
}
