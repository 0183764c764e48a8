import type { Component } from '#core/components/component';
import { $ } from '#kit/document/jquery';
import '#kit/document/removal';

/** Ends the component when the element leaves the page. The element itself is others' affair. */
export function endWith(component: Component, element: Element): void {
  const end = () => component.destroy();
  $(element).on('destroyed', end);
  component.on('destroy', () => $(element).off('destroyed', end));
}
