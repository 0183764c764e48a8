import type { Component } from '#core/components/component';
import { $ } from '#kit/document/jquery';
import '#kit/document/removal';

/** Makes the element the component's own: when it leaves the page, the component ends. */
export function ownElement(component: Component, element: HTMLElement): void {
  component.setCmp(element);
  $(element).on('destroyed', () => component.destroy());
}
