import { Lifetime } from '#core/components/lifetime';
import { float } from '#kit/document/floating';
import type { Point } from '#kit/document/gestures/followPointer';
import { type DropPlace, type DropTarget, findTarget } from './dropTarget';
import './carrying.css';

/** What the user drags, and the element that is seen beside the pointer. */
export interface Load<Data> {
  data: Data;
  copy: HTMLElement;
}

const refusedClass = 'vq-carried-refused';
const distanceToPointer = 12;
const returnTime = 200;
const edge = 24;
const scrollStep = 6;
const scrollInterval = 20;

const placeText = ({ left, top }: Point): string =>
  `${left - scrollX + distanceToPointer}px ${top - scrollY + distanceToPointer}px`;

/** Returns how far a box scrolls while the pointer is near its upper or lower edge. */
function scrollStepAt(box: Element, y: number): number {
  const { top, bottom } = box.getBoundingClientRect();
  if (y < top + edge) return -scrollStep;
  return y > bottom - edge ? scrollStep : 0;
}

/** One drag on its way from a source to a target. */
export class Carrying<Data> {
  private target?: DropTarget;
  private place?: DropPlace;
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
    copy.style.translate = placeText(origin);
    const takeAway = float(copy, source);
    this.lifetime.own(takeAway);
    const timer = setInterval(() => this.scroll(), scrollInterval);
    this.lifetime.own(() => clearInterval(timer));
  }

  move(point: Point, event: MouseEvent | TouchEvent): void {
    const element = document.elementFromPoint(point.left - scrollX, point.top - scrollY);
    const target = findTarget(element, this.groups);
    if (target !== this.target) this.target?.out();
    this.target = target;
    this.place = element ? { element, point, event } : undefined;
    this.load.copy.style.translate = placeText(point);
    this.showStatus((this.place && target?.over(this.load.data, this.place)) || refusedClass);
  }

  drop(): void {
    const { target, place, status } = this;
    target?.out();
    const isTaken = place && status !== refusedClass && target?.drop(this.load.data, place);
    if (isTaken) this.lifetime.end();
    else this.goBack();
  }

  /** Shows the user that nothing has changed. */
  cancel(): void {
    this.target?.out();
    this.goBack();
  }

  private goBack(): void {
    this.target = undefined;
    const duration = matchMedia('(prefers-reduced-motion: reduce)').matches ? 0 : returnTime;
    const end = () => this.lifetime.end();
    this.load.copy.animate({ translate: placeText(this.origin) }, duration).finished.then(end, end);
  }

  private scroll(): void {
    const { target, place } = this;
    if (!target || !place) return;
    const box = target.element;
    const before = box.scrollTop;
    box.scrollTop += scrollStepAt(box, place.point.top - scrollY);
    if (box.scrollTop !== before) this.move(place.point, place.event);
  }

  private showStatus(status: string): void {
    this.load.copy.classList.replace(this.status, status);
    this.status = status;
  }
}
