import type { Component } from '#core/components/component';
import { endWith } from './endWith';

/** Makes the element the component's main one, and destroys the component when it is removed. */
export function ownElement(component: Component, element: HTMLElement): void {
  component.setCmp(element);
  endWith(component, element);
}
