/*
 * Carries a copy of the dragged thing along with the pointer and offers its data to the target
 * below. Each move finds the target, asks it for a status class and shows that on the copy. A
 * timer scrolls the target while the pointer rests near its edge, then repeats the last move. The
 * drag ends once, by drop or cancel; ending the lifetime takes the copy away and stops the timer.
 */
import { Lifetime } from '#core/components/lifetime';
import { float } from '#kit/document/elements/floating';
import type { Point } from '#kit/document/gestures/followPointer';
import { type DropTarget, findTarget, type PointerPosition } from './dropTarget';
import './carrying.css';

/** The data that the user drags, and the element that shows it beside the pointer. */
export interface Load<Data> {
  data: Data;
  copy: HTMLElement;
}

const refusedClass = 'vq-carried-refused';
const distanceToPointer = 12;
const returnTime = 200;
/**
 * Pixels from the upper or lower edge of a target within which it scrolls.
 */
const edge = 24;
const scrollStep = 6;
/**
 * In milliseconds. Steps of 6 pixels every 20 ms make at most 300 pixels a second.
 */
const scrollInterval = 20;

/**
 * Points count from the corner of the page, but the copy is placed in the window. With left 500
 * and scrollX 100, it stands at 400 + 12 = 412px.
 */
const translateText = ({ left, top }: Point): string =>
  `${left - scrollX + distanceToPointer}px ${top - scrollY + distanceToPointer}px`;

/** Returns how far a box scrolls while the pointer is near its upper or lower edge. */
function scrollStepAt(box: Element, y: number): number {
  const { top, bottom } = box.getBoundingClientRect();
  // In a box lower than two edges, the upper one wins.
  if (y < top + edge) return -scrollStep;
  return y > bottom - edge ? scrollStep : 0;
}

/** One drag on its way from a source to a target. */
export class Carrying<Data> {
  private target?: DropTarget;
  private position?: PointerPosition;
  /**
   * The class now on the copy. It starts as refused, since no target has agreed yet.
   */
  private status = refusedClass;
  private readonly lifetime = new Lifetime();

  constructor(
    source: Element,
    private readonly groups: string[],
    private readonly load: Load<Data>,
    private readonly origin: Point,
  ) {
    const { copy } = load;
    copy.classList.add('vq-carried', refusedClass);
    copy.ariaHidden = 'true';
    copy.style.translate = translateText(origin);
    const takeAway = float(copy, source);
    this.lifetime.own(takeAway);
    // A resting pointer sends no events, so scrolling can't depend on moves.
    const timer = setInterval(() => this.scroll(), scrollInterval);
    this.lifetime.own(() => clearInterval(timer));
  }

  move(point: Point, event: MouseEvent | TouchEvent): void {
    const element = document.elementFromPoint(point.left - scrollX, point.top - scrollY);
    const target = findTarget(element, this.groups);
    // Only a target that is really left hears of it; the same one just gets another over.
    if (target !== this.target) this.target?.out();
    this.target = target;
    this.position = element ? { element, point, event } : undefined;
    this.load.copy.style.translate = translateText(point);
    // An empty answer from the target, or a pointer outside the window, counts as refused.
    this.showStatus((this.position && target?.over(this.load.data, this.position)) || refusedClass);
  }

  drop(): void {
    const { target, position, status } = this;
    target?.out();
    // The target is asked to take the data only if its last answer to over allowed it. It can
    // still decline, and then the copy goes back.
    const isTaken = position && status !== refusedClass && target?.drop(this.load.data, position);
    if (isTaken) this.lifetime.end();
    else this.goBack();
  }

  /** Ends the drag without a change. The element goes back to where the drag began. */
  cancel(): void {
    this.target?.out();
    this.goBack();
  }

  private goBack(): void {
    // Stops the timer's scrolling during the way back, where another move would call the target
    // again.
    this.target = undefined;
    const duration = matchMedia('(prefers-reduced-motion: reduce)').matches ? 0 : returnTime;
    const end = () => this.lifetime.end();
    this.load.copy
      .animate({ translate: translateText(this.origin) }, duration)
      .finished.then(end, end);
  }

  private scroll(): void {
    const { target, position } = this;
    if (!target || !position) return;
    const box = target.element;
    const before = box.scrollTop;
    box.scrollTop += scrollStepAt(box, position.point.top - scrollY);
    // At the end of its range the box stays put and nothing is repeated. Otherwise other content
    // now lies under the same point, so the target is asked again.
    if (box.scrollTop !== before) this.move(position.point, position.event);
  }

  private showStatus(status: string): void {
    // The old class must be the one on the copy, or nothing is replaced. A status is a single
    // class name, as a space in it would throw.
    this.load.copy.classList.replace(this.status, status);
    this.status = status;
  }
}
