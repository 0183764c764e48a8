import type { Placement } from '@floating-ui/dom';
import { Lifetime } from '#core/components/lifetime';
import { isString } from '#core/values/kinds';
import { float } from '#kit/document/elements/floating';
import type { Point } from '#kit/document/gestures/followPointer';
import { listen } from '#kit/document/listen';
import { elementNamed } from '#kit/document/markup/controls';
import { placeBeside } from '#kit/responsive/placing';
import '#kit/responsive/tips';
import { Component, type ComponentSettings, registerType } from '../base/component';
import { setText } from '../base/setContent';

export interface TooltipSettings extends ComponentSettings {
  /** The element that the tip describes, or its id. */
  target: HTMLElement | string;
  text: string;
  /** The side of the target at which the tip stands: "top" by default, or "bottom". */
  anchor?: string;
  /** If true, the tip follows the pointer while that is over the target. */
  followsPointer?: boolean;
}

/**
 * A tip that code can show and hide. It also shows while the user points at its target, or has moved the
 * focus there by the keyboard. For any other tip, `setTip` is enough.
 */
export class Tooltip extends Component {
  declare target: HTMLElement | string;
  declare text: string;
  followsPointer?: boolean;
  private watched?: HTMLElement;
  private pointer?: Point;
  /** The element in the target, or the target itself, that has the focus by the keyboard. */
  private focused?: HTMLElement;
  private watching?: Lifetime;
  private showing?: Lifetime;

  constructor(settings: TooltipSettings) {
    super(settings);
  }

  protected override derive(_settings: object): object {
    return { hidden: true, anchor: 'top' };
  }

  override initComponent(): void {
    super.initComponent();
    this.initTarget(this.target);
  }

  /** Moves the tip to another target. */
  initTarget(target: HTMLElement | string): void {
    const watched = isString(target) ? elementNamed(target) : target;
    if (!watched) return;
    this.hide();
    this.watching?.end();
    const watching = new Lifetime();
    this.watching = watching;
    this.watched = watched;
    const follow = ({ pageX = 0, pageY = 0 }: JQuery.TriggeredEvent) => {
      this.pointer = { left: pageX, top: pageY };
      if (this.isVisible()) this.stand();
    };
    listen(watching, watched, 'pointerenter', () => this.show());
    if (this.followsPointer) listen(watching, watched, 'pointerenter pointermove', follow);
    listen(watching, watched, 'pointerleave', () => this.hide());
    listen(watching, watched, 'focusin', ({ target }) => {
      if (!target.matches(':focus-visible')) return;
      // The tip may already stand elsewhere at the target, for the pointer.
      this.hide();
      this.focused = target;
      this.show();
    });
    listen(watching, watched, 'focusout', () => this.hide());
  }

  /** Writes another text, also while the tip shows. */
  setText(text: string): void {
    this.text = text;
    if (!this.rendered) return;
    setText(this.element, text);
    if (this.isVisible()) this.stand();
  }

  override show(): void {
    if (!this.watched?.isConnected) return;
    this.render(document.body);
    super.show();
  }

  override hide(): void {
    super.hide();
    this.pointer = undefined;
    this.focused = undefined;
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    this.element.classList.add('tooltip', 'x-tip');
    this.element.role = 'tooltip';
    setText(this.element, this.text);
  }

  override onShow(): void {
    super.onShow();
    const { element, focused, id } = this;
    const target = focused ?? this.watched;
    if (!target) return;
    const showing = new Lifetime();
    this.showing = showing;
    showing.own(float(element, target));
    target.setAttribute('aria-describedby', id);
    showing.own(() => target.removeAttribute('aria-describedby'));
    const onKey = ({ key }: KeyboardEvent) => {
      if (key === 'Escape') this.hide();
    };
    document.addEventListener('keydown', onKey);
    showing.own(() => document.removeEventListener('keydown', onKey));
    this.stand();
  }

  /** The element is on the page only while the tip shows. */
  override onHide(): void {
    this.showing?.end();
    this.element?.remove();
  }

  override onDestroy(): void {
    super.onDestroy();
    this.watching?.end();
    this.showing?.end();
  }

  private stand(): void {
    const { element, pointer, anchor } = this;
    const target = this.focused ?? this.watched;
    if (pointer) placeBeside(pointer, element, anchor as Placement, 16);
    else if (target) placeBeside(target, element, anchor as Placement, 6);
  }
}

registerType('tooltip', Tooltip);
