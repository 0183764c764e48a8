import { followPointer } from '#kit/document/gestures/followPointer';
import type { Component } from '../base/component';
import { isMirrored } from '../base/isMirrored';
import { alignBox } from './alignment';

type Corner = Pick<DOMRect, 'left' | 'top'>;

const between = (value: number, least: number, most: number): number =>
  Math.max(Math.min(value, most), least);

/** The distance that styles keep between a large window and the edges of the page. */
const edge = 8;

/** A press on one of these controls in a title bar or a toolbar doesn't drag the window. */
const controls = 'button, input, select, textarea, a';

/** The position of a window: in the middle of the page, until it is aligned or dragged. */
export class WindowPosition {
  private settle?: () => void;

  constructor(private readonly window: Component) {
    window.listen(globalThis.window, 'resize', () => this.restore());
  }

  /** Moves the window to its position, after it has opened or the page has changed. */
  restore(): void {
    const { element, hidden } = this.window;
    if (hidden || !element) return;
    if (this.settle) this.settle();
    else Object.assign(element.style, { inset: '', margin: '' });
  }

  center(): void {
    this.stay(undefined);
  }

  /** Aligns a point of the window with a point of an element, or of the page. */
  align(anchor: Element | Document, pair: string, offsets?: [number, number]): void {
    this.stay(() => {
      const { element } = this.window;
      const box =
        anchor instanceof Element
          ? anchor.getBoundingClientRect()
          : new DOMRect(0, 0, innerWidth, innerHeight);
      const size = { width: element.offsetWidth, height: element.offsetHeight };
      this.put(alignBox(size, box, { pair, offsets, isMirrored: this.isMirrored }));
    });
  }

  /** Keeps the window's upper corner where it is while the size changes. */
  hold(): void {
    const { left, right, top } = this.window.element.getBoundingClientRect();
    this.stay(() =>
      this.put({ left: this.isMirrored ? right - this.window.getWidth() : left, top }),
    );
  }

  /** Keeps the upper edge of a centred window where it is while the height changes. All others stay by themselves. */
  holdTop(): void {
    if (this.settle) return;
    const { element } = this.window;
    const { top } = element.getBoundingClientRect();
    this.stay(() => {
      const lowest = innerHeight - element.offsetHeight - edge;
      Object.assign(element.style, {
        inset: `${between(top, edge, lowest)}px 0 auto`,
        margin: '0 auto',
      });
    });
  }

  /** Lets the user drag the window. The title bar stays in sight. */
  dragBy(handle: HTMLElement, hasMoved: () => void): void {
    const { window } = this;
    let origin: Corner;
    let first: Corner;
    let before: (() => void) | undefined;
    const stop = followPointer(
      handle,
      null,
      {
        start: (point) => {
          origin = point;
          first = window.element.getBoundingClientRect();
          before = this.settle;
        },
        move: ({ left, top }) => {
          const corner = {
            left: first.left + left - origin.left,
            top: first.top + top - origin.top,
          };
          this.stay(() => this.put(corner, handle.offsetTop + handle.offsetHeight));
        },
        end: hasMoved,
        cancel: () => this.stay(before),
      },
      { threshold: 3, ignores: controls },
    );
    window.own(stop);
    handle.classList.add('x-window-draggable');
  }

  private get isMirrored(): boolean {
    return isMirrored(this.window.element);
  }

  private stay(settle: (() => void) | undefined): void {
    this.settle = settle;
    this.restore();
  }

  /** Keeps the upper part of the window on the page. After a new size only the end of its lines moves. */
  private put({ left, top }: Corner, heightInSight = this.window.getHeight()): void {
    const { element } = this.window;
    const room = innerWidth - element.offsetWidth;
    const x = between(left, 0, room);
    const y = between(top, 0, innerHeight - heightInSight);
    const sides = this.isMirrored ? `${room - x}px auto auto` : `auto auto ${x}px`;
    Object.assign(element.style, { inset: `${y}px ${sides}`, margin: '0' });
  }
}
