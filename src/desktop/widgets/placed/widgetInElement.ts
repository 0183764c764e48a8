import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import type { Flag } from '#core/values/flags';
import { endWith } from '#kit/document/elements/endWith';
import { $ } from '#kit/document/jquery';
import { Container } from '../../toolkit/base/container';
import { initiateWidget } from '../building/initiateWidget';

/** Draws a widget into an element that business code has made. The widget ends with the element. */
export class WidgetInElement extends Component {
  declare itemId: string;
  isContainer?: Flag;
  /** An element, or a selector of one. */
  declare container: HTMLElement | string;

  override initialize(): void {
    const { itemId: WIDGET_ID, isContainer: CONTAINER_FLAG } = this;
    const [container] = $(this.container as HTMLElement);
    const widget = container && initiateWidget({ WIDGET_ID, CONTAINER_FLAG, isClosed: false });
    if (!widget) return;
    // The widget fills the element, if that has a height of its own.
    if (container.clientHeight) widget.setParentHeight?.(container.clientHeight);
    const host = new Container({ renderTo: container, items: [widget.mv] });
    this.own(() => host.destroy());
    endWith(this, container);
  }
}

VLCR.registerCmp({ COMPONENT: 'DYNAMIC_WIDGET_RENDERER', LAYOUT: 'CUSTOM' }, WidgetInElement);
