import type { Placement } from '@floating-ui/dom';
import { Lifetime } from '#core/components/lifetime';
import { isString } from '#core/values/kinds';
import { float } from '#kit/document/floating';
import type { Point } from '#kit/document/gestures/followPointer';
import { listen } from '#kit/document/listen';
import { placeBeside } from '#kit/responsive/placing';
import '#kit/responsive/tips';
import { Component, type ComponentSettings, registerType } from '../base/component';
import { setText } from '../base/setContent';

export interface TooltipSettings extends ComponentSettings {
  /** Is the element, or its id, that the tip is about. */
  target: HTMLElement | string;
  text: string;
  /** Is the side of the target at which the tip stands: "top" by default, or "bottom". */
  anchor?: string;
  /** The tip stands at the pointer while that is over the target. */
  followsPointer?: boolean;
}

/**
 * A tip that code can show and hide. It also shows while the user points at its target, or has moved the
 * focus there by the keyboard. For any other tip, `setTip` is enough.
 */
export class Tooltip extends Component {
  declare target: HTMLElement | string;
  declare text: string;
  declare followsPointer?: boolean;
  declare private place?: HTMLElement;
  declare private pointer?: Point;
  /** Is the control in the target, or the target itself, that the keyboard has reached. */
  declare private focused?: HTMLElement;
  declare private watching?: Lifetime;
  declare private showing?: Lifetime;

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

  /** Makes the tip one of another element. The one before is free of it. */
  initTarget(target: HTMLElement | string): void {
    const place = isString(target) ? document.getElementById(target) : target;
    if (!place) return;
    this.hide();
    this.watching?.end();
    const watching = new Lifetime();
    this.watching = watching;
    this.place = place;
    const follow = ({ pageX = 0, pageY = 0 }: JQuery.TriggeredEvent) => {
      this.pointer = { left: pageX, top: pageY };
      if (this.isVisible()) this.stand();
    };
    listen(watching, place, 'pointerenter', () => this.show());
    if (this.followsPointer) listen(watching, place, 'pointerenter pointermove', follow);
    listen(watching, place, 'pointerleave', () => this.hide());
    listen(watching, place, 'focusin', ({ target }) => {
      if (!target.matches(':focus-visible')) return;
      // It may be there for the pointer, at another place of the target.
      this.hide();
      this.focused = target;
      this.show();
    });
    listen(watching, place, 'focusout', () => this.hide());
  }

  /** Writes another text, also while the tip shows. */
  setText(text: string): void {
    this.text = text;
    if (!this.rendered) return;
    setText(this.element, text);
    if (this.isVisible()) this.stand();
  }

  override show(): void {
    if (!this.place?.isConnected) return;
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
    const place = focused ?? this.place;
    if (!place) return;
    const showing = new Lifetime();
    this.showing = showing;
    showing.own(float(element, place));
    place.setAttribute('aria-describedby', id);
    showing.own(() => place.removeAttribute('aria-describedby'));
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
    const place = this.focused ?? this.place;
    if (pointer) placeBeside(pointer, element, anchor as Placement, 16);
    else if (place) placeBeside(place, element, anchor as Placement, 6);
  }
}

registerType('tooltip', Tooltip);
