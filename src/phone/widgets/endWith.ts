import type { Component } from '../../core/components/component';
import { $ } from '../../kit/document/jquery';
import '../../kit/document/removal';

/** Ends the component when the element leaves the page. The element itself is others' affair. */
export function endWith(component: Component, element: Element): void {
  let isEnding = false;
  const end = () => {
    if (!isEnding) component.destroy();
  };
  $(element).on('destroyed', end);
  component.on('destroy', () => {
    // Taking the listener off calls it, too.
    isEnding = true;
    $(element).off('destroyed', end);
  });
}
