import { frameworkText } from '#core/texts/frameworkText';
import type { Component } from '../base/component';
import { Emitter, type EmitterSettings } from '../base/emitter';
import { createEdgeHandle, type Edge, followEdge } from './followEdge';
import './splitting.css';

export interface SplitBarSettings extends EmitterSettings {
  /** The component whose size the bar changes. */
  target: Component;
  /** The edge of the target at which the bar stands. */
  edge: Exclude<Edge, 'corner'>;
  minSize?: number;
  maxSize?: number;
}

/**
 * Stands between two boxes and moves with the pointer or the arrows. It fires "start" (bar), in which a
 * listener may set its limits, and "end" (bar, new size). The listener of "end" resizes the boxes.
 */
export class SplitBar extends Emitter {
  declare element: HTMLElement;
  declare target: Component;
  declare edge: SplitBarSettings['edge'];
  minSize?: number;
  maxSize?: number;
  declare private firstSize: number;
  declare private size: number;

  constructor(settings: SplitBarSettings) {
    super(settings);
  }

  override construct(settings: SplitBarSettings): void {
    super.construct(settings);
    const { edge } = settings;
    this.element = createEdgeHandle(edge, 'vq-split-bar', frameworkText('LBL_RESIZE', 'Resize'));
    followEdge(this, this.element, edge, {
      start: () => this.begin(),
      grow: (width, height) => this.grow(width + height),
      end: () => this.finish(),
      cancel: () => this.shift(0),
    });
    this.listen(this.element, 'focus', () => this.showSize());
    this.own(() => this.element.remove());
  }

  private get isAcross(): boolean {
    return this.edge === 'start' || this.edge === 'end';
  }

  private begin(): void {
    this.firstSize = this.isAcross ? this.target.getWidth() : this.target.getHeight();
    this.size = this.firstSize;
    this.fireEvent('start', this);
  }

  private grow(change: number): void {
    const { firstSize, minSize = 0, maxSize = Number.POSITIVE_INFINITY } = this;
    this.size = Math.max(Math.min(firstSize + change, maxSize), minSize);
    this.shift(this.size - firstSize);
  }

  /** Shows the bar where the edge will be. */
  private shift(change: number): void {
    const isBefore = this.edge === 'start' || this.edge === 'top';
    const inset = this.isAcross ? 'insetInlineStart' : 'insetBlockStart';
    this.element.style[inset] = change ? `${isBefore ? -change : change}px` : '';
  }

  private finish(): void {
    const { size } = this;
    this.shift(0);
    this.fireEvent('end', this, size);
    this.showSize();
  }

  private showSize(): void {
    const { element, target, minSize = 0, maxSize } = this;
    element.ariaValueNow = String(this.isAcross ? target.getWidth() : target.getHeight());
    element.ariaValueMin = String(minSize);
    if (maxSize) element.ariaValueMax = String(maxSize);
  }
}
