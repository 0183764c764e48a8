import { frameworkText } from '#core/texts/frameworkText';
import type { Component } from '../base/component';
import { Emitter, type EmitterSettings } from '../base/emitter';
import { createEdgeHandle, followEdge } from './followEdge';
import './splitting.css';

export interface ResizerSettings extends EmitterSettings {
  target: Component;
  /** The lower edge changes the height alone. */
  edge: 'bottom' | 'corner';
}

/** A smaller component would be hard to grasp with the pointer. */
const leastSize = 32;

/**
 * Lets the user resize a component by its lower edge or corner. The component follows at once, within its
 * own least and greatest size, and in the end "resize" (resizer, width, height) is fired.
 */
export class Resizer extends Emitter {
  declare element: HTMLElement;
  declare target: Component;
  declare edge: ResizerSettings['edge'];

  constructor(settings: ResizerSettings) {
    super(settings);
  }

  override construct(settings: ResizerSettings): void {
    super.construct(settings);
    const { target, edge } = settings;
    this.element = createEdgeHandle(edge, 'vq-resizer', frameworkText('LBL_RESIZE', 'Resize'));
    let first = { width: 0, height: 0 };
    followEdge(this, this.element, edge, {
      start: () => {
        first = { width: target.getWidth(), height: target.getHeight() };
      },
      grow: (width, height) => this.resize(first.width + width, first.height + height),
      end: () => {
        this.showSize();
        this.fireEvent('resize', this, target.getWidth(), target.getHeight());
      },
      cancel: () => this.resize(first.width, first.height),
    });
    this.listen(this.element, 'focus', () => this.showSize());
    this.own(() => this.element.remove());
    target.own(() => this.destroy());
    if (target.rendered) this.attach();
    else this.listen(target, 'afterrender', () => this.attach());
  }

  private attach(): void {
    this.target.element.classList.add('vq-resizable');
    this.target.element.append(this.element);
  }

  private showSize(): void {
    this.element.ariaValueMin = String(leastSize);
    this.element.ariaValueNow = String(this.target.getHeight());
  }

  private resize(width: number, height: number): void {
    const { target, edge } = this;
    const newWidth = edge === 'corner' ? Math.max(width, leastSize) : target.width;
    target.setSize(newWidth, Math.max(height, leastSize));
  }
}
