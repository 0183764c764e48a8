import type { Component } from '#core/components/component';
import { whenRemoved } from './removal';

/** Destroys the component when its element is removed. Does not remove the element. */
export function endWith(component: Component, element: Element): void {
  whenRemoved(element, () => component.destroy());
}
