import { followPointer } from '#kit/document/followPointer';
import type { Component } from '../base/component';
import { alignBox } from './alignment';

type Place = Pick<DOMRect, 'left' | 'top'>;

const between = (value: number, least: number, most: number): number =>
  Math.max(Math.min(value, most), least);

/** Controls in a title bar or a toolbar are used, not dragged. */
const controls = 'button, input, select, textarea, a';

/** Knows where a window stands: in the middle of the page, until it is placed or dragged. */
export class WindowPlace {
  private place?: Place;

  constructor(private readonly window: Component) {
    const keepInSight = () => this.place && this.put(this.place);
    window.listen(globalThis.window, 'resize', keepInSight);
  }

  center(): void {
    this.place = undefined;
    Object.assign(this.window.element.style, { inset: '', margin: '' });
  }

  /** Puts the window on a place of the page, as far as its upper part stays in sight there. */
  put({ left, top }: Place, heightInSight = this.window.getHeight()): void {
    const { element } = this.window;
    this.place = {
      left: between(left, 0, innerWidth - element.offsetWidth),
      top: between(top, 0, innerHeight - heightInSight),
    };
    Object.assign(element.style, {
      inset: `${this.place.top}px auto auto ${this.place.left}px`,
      margin: '0',
    });
  }

  /** Keeps the window where it stands while its size changes. */
  hold(): void {
    this.put(this.window.element.getBoundingClientRect());
  }

  /** Puts a point of the window on a point of an element, or of the page. */
  align(anchor: Element | Document, pair: string, offsets?: [number, number]): void {
    const { element } = this.window;
    const box =
      anchor instanceof Element
        ? anchor.getBoundingClientRect()
        : new DOMRect(0, 0, innerWidth, innerHeight);
    const size = { width: element.offsetWidth, height: element.offsetHeight };
    const isMirrored = getComputedStyle(element).direction === 'rtl';
    this.put(alignBox(size, box, { pair, offsets, isMirrored }));
  }

  /** Lets the user drag the window. The title bar stays in sight. */
  dragBy(handle: HTMLElement, hasMoved: () => void): void {
    const { window } = this;
    const { element } = window;
    let origin: Place;
    let first: Place;
    let before: Place | undefined;
    const stop = followPointer(
      handle,
      null,
      {
        start: (point) => {
          origin = point;
          before = this.place;
          first = element.getBoundingClientRect();
        },
        move: ({ left, top }) => {
          const moved = {
            left: first.left + left - origin.left,
            top: first.top + top - origin.top,
          };
          this.put(moved, handle.offsetTop + handle.offsetHeight);
        },
        end: hasMoved,
        cancel: () => (before ? this.put(before) : this.center()),
      },
      { threshold: 3, ignores: controls },
    );
    window.own(stop);
    handle.classList.add('x-window-draggable');
  }
}
