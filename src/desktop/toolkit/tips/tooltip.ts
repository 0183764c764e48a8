import type { Placement } from '@floating-ui/dom';
import { Lifetime } from '#core/components/lifetime';
import { isString } from '#core/values/kinds';
import { float } from '#kit/document/floating';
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
}

/**
 * A tip that code can show and hide. It also shows while the user points at its target, or has moved the
 * focus there by the keyboard. For any other tip, `setTip` is enough.
 */
export class Tooltip extends Component {
  declare target: HTMLElement | string;
  declare text: string;
  declare private place?: HTMLElement;
  declare private showing?: Lifetime;

  constructor(settings: TooltipSettings) {
    super(settings);
  }

  protected override derive(_settings: object): object {
    return { hidden: true, anchor: 'top' };
  }

  override initComponent(): void {
    super.initComponent();
    const { target } = this;
    const place = isString(target) ? document.getElementById(target) : target;
    if (!place) return;
    this.place = place;
    this.listen(place, 'pointerenter', () => this.show());
    this.listen(place, 'pointerleave', () => this.hide());
    this.listen(place, 'focusin', () => {
      if (place.matches(':focus-visible')) this.show();
    });
    this.listen(place, 'focusout', () => this.hide());
  }

  override show(): void {
    if (!this.place?.isConnected) return;
    this.render(document.body);
    super.show();
  }

  override onRender(parent: HTMLElement, before: Node | null): void {
    super.onRender(parent, before);
    this.element.classList.add('tooltip', 'x-tip');
    this.element.role = 'tooltip';
    setText(this.element, this.text);
  }

  override onShow(): void {
    super.onShow();
    const { element, place, anchor, id } = this;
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
    placeBeside(place, element, anchor as Placement, 6);
  }

  /** The element is on the page only while the tip shows. */
  override onHide(): void {
    this.showing?.end();
    this.element?.remove();
  }

  override onDestroy(): void {
    super.onDestroy();
    this.showing?.end();
  }
}

registerType('tooltip', Tooltip);
