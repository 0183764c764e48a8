import type { Component } from '#core/components/component';
import { listen } from './listen';
import './removal';

/** Destroys the component when its element is removed. Does not remove the element. */
export function endWith(component: Component, element: Element): void {
  listen(component, element, 'destroyed', () => component.destroy());
}
